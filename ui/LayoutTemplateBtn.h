#pragma once
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

class LayoutTemplateRoot : public UiMenuBase {};

// A button whose kind Close also sends its layout out.
class LayoutTemplateBtn : public UiButtonAnimeBase {
public:
    Ref<LayoutTemplateRoot> m_LayoutRoot;

    void OnFinishAnimeOff() override {
        if (m_UiBtnType == eUiBtnType::Close && m_LayoutRoot) m_LayoutRoot->SetAnimOutReq();
        UiButtonAnimeBase::OnFinishAnimeOff();
    }
};
