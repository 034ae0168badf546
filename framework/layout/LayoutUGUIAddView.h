#pragma once
#include "framework/layout/LayoutUGUIScriptBase.h"

class AbsoluteLayout;
class LayoutUGUIRuntime;

// Hangs objects under its own view.
class LayoutUGUIAddView : public LayoutUGUIScriptBase {
public:
    Ref<LayoutUGUIRuntime> m_parentLUR;
    Ref<AbsoluteLayout> m_parentView;  // found on first use

    void Start() override;
    void AddView(SceneObject* obj);
    void RemoveView(SceneObject* obj, bool isTransSetParent);
};
