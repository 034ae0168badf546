#pragma once
#include "engine/render/FontFace.h"
#include "framework/layout/LayoutUGUIScriptBase.h"

// Marks a view.
class UiPasteMarking : public LayoutUGUIScriptBase {
public:
    std::string Param;
};

// Marks a text, by which screen elements find it.
class UiPasteTextMarking : public LayoutUGUIScriptBase {
public:
    std::string Param;
};

// Holds the place of a scroll bar's script, and goes.
class PasteScriptAttachScrollbar : public LayoutUGUIScriptBase {
public:
    bool InitializeFromLayout(Layout*, TexUVListManager*) override {
        Destroy();
        return true;
    }
};

// Carries a font in an asset bundle.
class GameUiFontData : public Component {
public:
    FontFacePtr m_Font;
};

struct UiTouchLayer {
    static constexpr int32_t LAYER_NEVER_OFF = 0, LAYER_DEFAULT = 1, LAYER_POPUP = 2;
};
