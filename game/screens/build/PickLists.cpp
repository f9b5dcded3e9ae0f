/*
 * Loads the part lists once, on the first Get, and keeps them; if that fails, one list without
 * parts remains and no name counts as a side separator.
 */
#include "game/screens/build/PickLists.h"

#include "engine/files/Files.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/TranslationVariable.h"

std::string PickList::GetDisplayName() const { return TranslationVariable::OfKey(name).Field(); }

const PickListCollection& PickListCollection::Get() {
    static const PickListCollection lists =
        JsonWrapper::TryLoad<PickListCollection>(FilePath((Files::Content() / "building-bay/PickLists.json").string()))
            .value_or(PickListCollection{{{"Basic", "basic", {}}}, {}});
    return lists;
}
