#pragma once
#include "scenes/SceneHome.h"

// What each tab of the home scene opens.
struct SceneHome::Tabs {
    using Stack = Ptr<MenuStackBase>;
    struct Row;
    template <int32_t boxKind>
    static Stack Present(SceneHome& home);
    static const Row ROWS[];
    static const Row* Find(SceneTab tab);

    // Whether the tab can be opened with that argument.
    static bool Accepts(SceneTab tab, const Argument& argument);
    // May replace the argument; none when the current screen stays.
    static Stack Make(SceneHome& home, SceneTab tab);
};
