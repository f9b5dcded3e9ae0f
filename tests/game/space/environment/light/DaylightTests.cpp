/*
 * Looks up at a tank under the indoor daylight and requires the pixel read there to exceed 0.6 of
 * the slate colour in each linear channel, so the underside must not stay dark.
 */
#include "game/space/environment/light/Daylight.h"

#include "game/ships/parts/PartsLoader.h"
#include "tests/engine/graphics/TestPicture.h"

TEST_F(PictureTest, TheHallsFloorLightsPartsFromBelow) {
    PartsLoader& loader = scene.Add("Parts").Add<PartsLoader>();
    loader.LoadAllPartsNow();
    loader.CreatePart("Medium_Tank");
    Daylight::AddTo(scene).Set(Daylight::Indoors, 90, 26);
    camera.transform().SetPose({0.4, -4, 0.3}, FromEuler({-90, 0, 0}));
    const Vector3 slate = Colour::FromHex("#46525F").Linear(), seen(PixelAt(32, 32));
    for (int channel = 0; channel < 3; ++channel) EXPECT_GT(seen[channel], 0.6f * slate[channel]) << channel;
}
