// A tree of objects that is copied many times, with names for its parts that matter:
//
//   struct SaveRow : PrefabWithoutScript {
//       Ref<TextElement> name;
//       Ref<UIButton> load;
//       FIELDS(SaveRow, name, load)
//   };
//   SaveRow row = Instantiate(saveRow, list);   // row.name is the text in the copy
//
// References to what lies outside the tree stay as they are.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/tools/core/ItemPool.h"

struct PrefabWithoutScript {
    Ref<SceneObject> root;

    // What stands in the copy of `original` where the part stands there
    static Object* Counterpart(Object* part, const SceneObject& original, const SceneObject& copy);
};

template <class T> T Instantiate(const T& prefab, SceneObject& parent) {
    struct Redirect : RefVisitor {
        const SceneObject &original, &copy;
        Redirect(const SceneObject& original, const SceneObject& copy) : original(original), copy(copy) {}
        void Visit(RefSlot& slot) override { slot.Set(PrefabWithoutScript::Counterpart(slot.Get(), original, copy)); }
    };
    T made = prefab;
    SceneObject& copy = prefab.root->Copy(&parent);
    Redirect redirect(*prefab.root, copy);
    T::Fields().VisitRefs(&made, redirect);
    made.root = copy;
    return made;
}

// Copies that are switched off and used again
template <class T> ItemPool<T> CreatePool(const T& prefab, SceneObject& holder) {
    return ItemPool<T>([prefab, &holder] { return Instantiate(prefab, holder); },
                       [](T& used) { used.root->SetActive(false); });
}
