#include "ui/GameUiLoadingMain.h"

GameUiLoadingMain::GameUiLoadingMain() { m_Instance = this; }
GameUiLoadingMain::~GameUiLoadingMain() {}
void GameUiLoadingMain::SetLoadingStart(eDispType, bool) { NotBuilt("GameUiLoadingMain::SetLoadingStart"); }
void GameUiLoadingMain::SetLoadingStart(SceneTab, eDispType, bool) { NotBuilt("GameUiLoadingMain::SetLoadingStart"); }
void GameUiLoadingMain::SetLoadingStart(bool) { NotBuilt("GameUiLoadingMain::SetLoadingStart"); }
void GameUiLoadingMain::SetLoadingBgStart(int32_t, bool, bool) { NotBuilt("GameUiLoadingMain::SetLoadingBgStart"); }
void GameUiLoadingMain::SetLoadingBgStart(SceneTab, int32_t, bool, bool) {
    NotBuilt("GameUiLoadingMain::SetLoadingBgStart");
}
bool GameUiLoadingMain::SetLoadingFinish() {
    NotBuilt("GameUiLoadingMain::SetLoadingFinish");
    return {};
}
bool GameUiLoadingMain::SetLoadingFinish(SceneTab) {
    NotBuilt("GameUiLoadingMain::SetLoadingFinish");
    return {};
}
bool GameUiLoadingMain::IsDispLayout() const {
    NotBuilt("GameUiLoadingMain::IsDispLayout");
    return {};
}
bool GameUiLoadingMain::IsFading() const {
    NotBuilt("GameUiLoadingMain::IsFading");
    return {};
}
bool GameUiLoadingMain::IsDispComp() const {
    NotBuilt("GameUiLoadingMain::IsDispComp");
    return {};
}
void GameUiLoadingMain::SetAccessDispReq() { NotBuilt("GameUiLoadingMain::SetAccessDispReq"); }
void GameUiLoadingMain::SetLoadingGaugeDisp(bool, Ptr<ComNetFile>) {
    NotBuilt("GameUiLoadingMain::SetLoadingGaugeDisp");
}
void GameUiLoadingMain::SetLoadingLogoDisp(bool) { NotBuilt("GameUiLoadingMain::SetLoadingLogoDisp"); }
void GameUiLoadingMain::SetDownloadGauge(int32_t, const std::string&) {
    NotBuilt("GameUiLoadingMain::SetDownloadGauge");
}
void GameUiLoadingMain::SetDownloadText(const std::string&, const std::string&) {
    NotBuilt("GameUiLoadingMain::SetDownloadText");
}
bool GameUiLoadingMain::BgEffectReady() const {
    NotBuilt("GameUiLoadingMain::BgEffectReady");
    return {};
}
bool GameUiLoadingMain::ContLoadMain() {
    NotBuilt("GameUiLoadingMain::ContLoadMain");
    return {};
}
void GameUiLoadingMain::ContMain() { NotBuilt("GameUiLoadingMain::ContMain"); }
