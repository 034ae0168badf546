#include "features/status/MenuUiStatusUnitForm.h"

#include "ui/UiButtonAnimeBase.h"

MenuUiStatusUnitForm::MenuUiStatusUnitForm() = default;
MenuUiStatusUnitForm::~MenuUiStatusUnitForm() = default;
void MenuUiStatusUnitForm::SetRootLayout(ResBase*) {}
void MenuUiStatusUnitForm::Initialize(int32_t, Action, Action, Action, bool) { NotBuilt("MenuUiStatusUnitForm"); }
void MenuUiStatusUnitForm::Open(int64_t) {}
void MenuUiStatusUnitForm::Open(int32_t, int32_t, int32_t, int32_t, bool, bool) {}
void MenuUiStatusUnitForm::Open(int32_t, const UserCharaList&) {}
void MenuUiStatusUnitForm::OpenScoutArenaChara(int64_t) {}
void MenuUiStatusUnitForm::UpdateInfo(int64_t) {}
void MenuUiStatusUnitForm::Close() {}
int32_t MenuUiStatusUnitForm::GetExStatus(int32_t, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t) { return -1; }
void MenuUiStatusUnitForm::SetActive(bool) {}
void MenuUiStatusUnitForm::SetVisible(bool) {}
void MenuUiStatusUnitForm::SetLayoutVisible(bool) {}
void MenuUiStatusUnitForm::AllButtonTouchSet(bool) {}
void MenuUiStatusUnitForm::RootInOutAnim(bool, bool) {}
void MenuUiStatusUnitForm::SetStep(eStep) {}
void MenuUiStatusUnitForm::ChangeTabImage(int32_t) {}
void MenuUiStatusUnitForm::UpDataEquipIcon() {}
void MenuUiStatusUnitForm::UpdateOugiFrame() {}
void MenuUiStatusUnitForm::UpdateSupportCharacters() {}
void MenuUiStatusUnitForm::SetCallbackVoicePlay(const std::string&) {}
void MenuUiStatusUnitForm::SetCallbackVoiceLock(int32_t) {}
void MenuUiStatusUnitForm::ConfKizuna() {}
void MenuUiStatusUnitForm::ContInitStart() {}
void MenuUiStatusUnitForm::ContWaitMain() {}
void MenuUiStatusUnitForm::ContRelease() { HomeFormBase::ContRelease(); }
