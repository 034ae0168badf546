#include "scenes/TitleMenuStackBase.h"

#include "framework/screen/MenuMan.h"
#include "scenes/TitleMenuMakerLogo.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "ui/GameUiLoadingMain.h"

void TitleMenuStackBase::MenuInsert() { MenuCreate<TitleMenuBase>(); }

void TitleMenuBase::FormInsert() {
    if (auto* loading = GameUiLoadingMain::Instance()) loading->SetLoadingFinish();
    MenuMan::MenuStackPush(New<TitleMenuStackMakerLogo>());
}

void TitleMenuStackMakerLogo::MenuInsert() { MenuCreate<TitleMenuMakerLogo>(); }

void TitleMenuStackTitleLogo::MenuInsert() { m_MenuTitleLogo = MenuCreate<TitleMenuTitleLogo>().Get(); }
bool TitleMenuStackTitleLogo::IsFinish() {
    return m_MenuTitleLogo && m_MenuTitleLogo->IsFinish() && MenuStackBase::IsFinish();
}
