#include "ui/GameUiDialogMain.h"

GameUiDialogMain::GameUiDialogMain() { m_Instance = this; }
GameUiDialogMain::~GameUiDialogMain() {}
void GameUiDialogMain::SetDispDialogOk(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogOk");
}
void GameUiDialogMain::SetDispDialogYesNo(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogYesNo");
}
void GameUiDialogMain::SetDispDialogDecideCancel(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogDecideCancel");
}
void GameUiDialogMain::SetDispDialogClose(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogClose");
}
void GameUiDialogMain::SetDispDialogTouchScr(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogTouchScr");
}
void GameUiDialogMain::SetDispDialogTransactionLaw(eDialogSize, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogTransactionLaw");
}
void GameUiDialogMain::SetDispDialogButtonNone(eDialogSize, float, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButtonNone");
}
void GameUiDialogMain::SetDispDialogButton1(eDialogSize, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton1");
}
void GameUiDialogMain::SetDispDialogButton2(eDialogSize, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton2");
}
void GameUiDialogMain::SetDispDialogButton2Close(eDialogSize, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton2Close");
}
void GameUiDialogMain::SetDispDialogButton3(eDialogSize, Text, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton3");
}
void GameUiDialogMain::SetDispDialogButtonDispatch(eDialogSize, Text, Text, Text, Text, Text, Text) {
    NotBuilt("GameUiDialogMain::SetDispDialogButtonDispatch");
}
void GameUiDialogMain::SetDispDialogButton2Cancel(eDialogSize, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton2Cancel");
}
void GameUiDialogMain::SetDispDialogButton3Cancel(eDialogSize, Text, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogButton3Cancel");
}
void GameUiDialogMain::SetDispDialogAppReviewAndroid(eDialogSize, Text, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogAppReviewAndroid");
}
void GameUiDialogMain::SetDispDialogInput2(Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogInput2");
}
void GameUiDialogMain::SetDispDialogRewardList(RewardList, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogRewardList");
}
void GameUiDialogMain::SetDispDialogRewardListYesNo(RewardList, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogRewardListYesNo");
}
void GameUiDialogMain::SetDispDialogUse(int32_t, int32_t, int32_t, Text, Text, Text, int32_t, int32_t, int64_t, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogUse");
}
void GameUiDialogMain::SetDispDialogUseOk(int32_t, Text, Text, Text, Text, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogUseOk");
}
void GameUiDialogMain::SetDispDialogUseThreeButton(int32_t, int32_t, int32_t, Text, Text, Text, Text, int32_t, int32_t,
                                                   int64_t, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogUseThreeButton");
}
void GameUiDialogMain::SetDispDialogUseFourButton(int32_t, int32_t, int32_t, int32_t, Text, Text, Text, Text, Text,
                                                  Text, int64_t, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogUseFourButton");
}
void GameUiDialogMain::SetDispDialogGuildBuff(int32_t, int32_t, int32_t, int32_t, int32_t, bool, bool, int32_t, int32_t,
                                              int64_t, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogGuildBuff");
}
void GameUiDialogMain::SetDispDialogUnlockSkill(const std::vector<int32_t>&, int64_t, bool) {
    NotBuilt("GameUiDialogMain::SetDispDialogUnlockSkill");
}
void GameUiDialogMain::SetDispDialogScrButton() { NotBuilt("GameUiDialogMain::SetDispDialogScrButton"); }
void GameUiDialogMain::SetTextMainAnchor(eTextAnchor) { NotBuilt("GameUiDialogMain::SetTextMainAnchor"); }
void GameUiDialogMain::SetGreyButtonImageUseFg(eBtnType, bool) {
    NotBuilt("GameUiDialogMain::SetGreyButtonImageUseFg");
}
void GameUiDialogMain::SetRedButtonImageUseFg(eBtnType, bool) { NotBuilt("GameUiDialogMain::SetRedButtonImageUseFg"); }
void GameUiDialogMain::SetCanvasChange(GameUpdateTypes::eCanvasType) { NotBuilt("GameUiDialogMain::SetCanvasChange"); }
void GameUiDialogMain::SetButtonDisable(eBtnType) { NotBuilt("GameUiDialogMain::SetButtonDisable"); }
void GameUiDialogMain::SetButtonEnable(eBtnType) { NotBuilt("GameUiDialogMain::SetButtonEnable"); }
void GameUiDialogMain::SetOpenSe(eSeSys) { NotBuilt("GameUiDialogMain::SetOpenSe"); }
void GameUiDialogMain::SetOkSe(eSeSys) { NotBuilt("GameUiDialogMain::SetOkSe"); }
void GameUiDialogMain::SetYesSe(eSeSys) { NotBuilt("GameUiDialogMain::SetYesSe"); }
void GameUiDialogMain::SetBtnSe(eBtnType, eSeSys) { NotBuilt("GameUiDialogMain::SetBtnSe"); }
void GameUiDialogMain::SetBtnSet(eBtnSet) { NotBuilt("GameUiDialogMain::SetBtnSet"); }
bool GameUiDialogMain::GetDialogInitialize() const {
    NotBuilt("GameUiDialogMain::GetDialogInitialize");
    return {};
}
bool GameUiDialogMain::GetDialogOpen() const {
    NotBuilt("GameUiDialogMain::GetDialogOpen");
    return {};
}
bool GameUiDialogMain::GetDialogCloseComp() const {
    NotBuilt("GameUiDialogMain::GetDialogCloseComp");
    return {};
}
eUiBtnType GameUiDialogMain::GetDialogBtnType() {
    NotBuilt("GameUiDialogMain::GetDialogBtnType");
    return {};
}
eUiBtnType GameUiDialogMain::GetDialogBtnTypeWithClose() {
    NotBuilt("GameUiDialogMain::GetDialogBtnTypeWithClose");
    return {};
}
std::string GameUiDialogMain::GetInputString() const {
    NotBuilt("GameUiDialogMain::GetInputString");
    return {};
}
GameUiDialogMain::eBtnSet GameUiDialogMain::GetDialogBtnSet() const {
    NotBuilt("GameUiDialogMain::GetDialogBtnSet");
    return {};
}
GameUiDialogMain::eDialogSize GameUiDialogMain::GetDialogSize() const {
    NotBuilt("GameUiDialogMain::GetDialogSize");
    return {};
}
eUiBtnType GameUiDialogMain::GetBackButton() const {
    NotBuilt("GameUiDialogMain::GetBackButton");
    return {};
}
void GameUiDialogMain::UpdateTextMain(Text) { NotBuilt("GameUiDialogMain::UpdateTextMain"); }
void GameUiDialogMain::UpdateTextTitle(Text) { NotBuilt("GameUiDialogMain::UpdateTextTitle"); }
void GameUiDialogMain::Close() { NotBuilt("GameUiDialogMain::Close"); }
void GameUiDialogMain::ForceClose() { NotBuilt("GameUiDialogMain::ForceClose"); }
void GameUiDialogMain::OpenBackupDialog() { NotBuilt("GameUiDialogMain::OpenBackupDialog"); }
bool GameUiDialogMain::AndroidBackKey() {
    NotBuilt("GameUiDialogMain::AndroidBackKey");
    return {};
}
void GameUiDialogMain::ContMain() { NotBuilt("GameUiDialogMain::ContMain"); }
