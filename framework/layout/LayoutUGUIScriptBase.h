#pragma once
#include "engine/scene/Component.h"

class Layout;
class TexUVListManager;

// Implemented by the scripts that are pasted on a layout's objects.
class ILayoutUGUIPaste {
public:
    virtual ~ILayoutUGUIPaste() = default;
    // False: ask again in the next frame. The layout is ready once all of its scripts have answered true.
    virtual bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) = 0;
};

class LayoutUGUIScriptBase : public Component, public ILayoutUGUIPaste {
public:
    bool InitializeFromLayout(Layout*, TexUVListManager*) override { return true; }
};
