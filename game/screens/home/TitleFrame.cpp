/*
 * Builds the emblem, the name and the version text inside the screen's safe frame and hands that
 * frame back, so that the caller can add its own elements to it.
 */
#include "game/screens/home/TitleFrame.h"

#include "game/tools/core/scene/VersionLabel.h"
#include "game/tools/ui/Make.h"

RectTransform& TitleFrame::AddTo(MenuScreen& screen) {
    RectTransform& frame = Make::SafeFrame(Make::Content(screen));
    Make::Icon(frame, "emblem").rect().Pin(Corner::topLeft, {44, 40}, {132, 132});
    TextElement& name = Make::Text(frame, "<cspace=14>ZARVO", 76);
    name.font = Look::titleFont;
    name.rect().Pin(Corner::topLeft, {208, 40}, {600, 132});
    // Stays empty here: the VersionLabel added below receives this element.
    TextElement& version = Make::Text(frame, "", Look::small, Look::paper.WithAlpha(0.5f));
    version.rect().Pin(Corner::topRight, {32, 24}, {600, 40});
    version.align = TextElement::Align::Right;
    version.object().Add<VersionLabel>().versionText = version;
    return frame;
}
