#include "ui/GameUiObject.h"

GameUiObject::GameUiObject() {}
GameUiObject::~GameUiObject() {}
Ptr<GameUiObject> GameUiObject::Create(const std::string&, eCanvasType, bool, AnchorPosition, bool, bool, PoolType,
                                       bool) {
    NotBuilt("GameUiObject::Create");
    return {};
}
Ptr<GameUiObject> GameUiObject::CreateNoChache(const std::string&, eCanvasType, bool, AnchorPosition, bool, bool,
                                               PoolType) {
    NotBuilt("GameUiObject::CreateNoChache");
    return {};
}
void GameUiObject::Create(std::function<void(Ptr<GameUiObject>)>, const std::string&, eCanvasType, bool, AnchorPosition,
                          bool, bool, PoolType, bool) {
    NotBuilt("GameUiObject::Create");
}
Ptr<GameUiObject> GameUiObject::Create(SceneObject*, eCanvasType, bool, AnchorPosition, bool, bool) {
    NotBuilt("GameUiObject::Create");
    return {};
}
void GameUiObject::Prepare(const std::string&, PoolType, int32_t) { NotBuilt("GameUiObject::Prepare"); }
void GameUiObject::SetCanvasType(eCanvasType) { NotBuilt("GameUiObject::SetCanvasType"); }
void GameUiObject::AnchorPosSet(AnchorPosition) { NotBuilt("GameUiObject::AnchorPosSet"); }
void GameUiObject::SetRelease() { NotBuilt("GameUiObject::SetRelease"); }
void GameUiObject::ForceRelease() { NotBuilt("GameUiObject::ForceRelease"); }
bool GameUiObject::ChkInitLayout() const {
    NotBuilt("GameUiObject::ChkInitLayout");
    return {};
}
void GameUiObject::SetLayout(Layout*) { NotBuilt("GameUiObject::SetLayout"); }
void GameUiObject::GetSafeAreaEx(float&, float&, float&, float&) { NotBuilt("GameUiObject::GetSafeAreaEx"); }
RawImageEx* GameUiObject::GetRawImageEx(Name, Name, Name) {
    NotBuilt("GameUiObject::GetRawImageEx");
    return {};
}
RawImageEx* GameUiObject::GetRawImageEx3(Name, Name, Name, Name) {
    NotBuilt("GameUiObject::GetRawImageEx3");
    return {};
}
RawImageEx* GameUiObject::GetTexture(Name, Name) {
    NotBuilt("GameUiObject::GetTexture");
    return {};
}
void GameUiObject::SetTextureSlice(Name, Name, Name, Name) { NotBuilt("GameUiObject::SetTextureSlice"); }
void GameUiObject::SetTextureChange(Name, std::shared_ptr<Texture>, Name, Name) {
    NotBuilt("GameUiObject::SetTextureChange");
}
void GameUiObject::SetTextureChange(Name, UiTexture*, Name, Name) { NotBuilt("GameUiObject::SetTextureChange"); }
void GameUiObject::SetTextureChange(Name, Name, Name, Name, Name) { NotBuilt("GameUiObject::SetTextureChange"); }
void GameUiObject::SetRaycastTarget(Name, bool, Name, Name) { NotBuilt("GameUiObject::SetRaycastTarget"); }
Vec3 GameUiObject::GetImageWorldPos(Name, Name, Name) {
    NotBuilt("GameUiObject::GetImageWorldPos");
    return {};
}
ViewBase* GameUiObject::GetViewbase(Name, Name) {
    NotBuilt("GameUiObject::GetViewbase");
    return {};
}
AbsoluteLayout* GameUiObject::GetAbsoluteLayer(Name, Name) {
    NotBuilt("GameUiObject::GetAbsoluteLayer");
    return {};
}
void GameUiObject::SetLayerDisp(Name, bool, bool, Name) { NotBuilt("GameUiObject::SetLayerDisp"); }
bool GameUiObject::GetLayerDisp(Name, bool, Name) {
    NotBuilt("GameUiObject::GetLayerDisp");
    return {};
}
void GameUiObject::SetLayerColor(Name, const Color&, Name) { NotBuilt("GameUiObject::SetLayerColor"); }
void GameUiObject::GetLayerPos(float&, float&, Name, Name) { NotBuilt("GameUiObject::GetLayerPos"); }
void GameUiObject::GetLayerCenterPos(float&, float&, Name, Name) { NotBuilt("GameUiObject::GetLayerCenterPos"); }
Vec3 GameUiObject::GetLayerWorldPos(Name, Name) {
    NotBuilt("GameUiObject::GetLayerWorldPos");
    return {};
}
void GameUiObject::SetText(int32_t, Name) { NotBuilt("GameUiObject::SetText"); }
void GameUiObject::SetText(int32_t, int32_t) { NotBuilt("GameUiObject::SetText"); }
CanvasText* GameUiObject::GetText(int32_t) {
    NotBuilt("GameUiObject::GetText");
    return {};
}
int32_t GameUiObject::GetTextCount() {
    NotBuilt("GameUiObject::GetTextCount");
    return {};
}
void GameUiObject::SetTextBestFit(int32_t, bool, int32_t, int32_t) { NotBuilt("GameUiObject::SetTextBestFit"); }
void GameUiObject::SetBtnText(eUiBtnType, Name) { NotBuilt("GameUiObject::SetBtnText"); }
void GameUiObject::SetBtnText2(eUiBtnType, Name) { NotBuilt("GameUiObject::SetBtnText2"); }
CanvasText* GameUiObject::GetBtnText(eUiBtnType) {
    NotBuilt("GameUiObject::GetBtnText");
    return {};
}
UiPasteTextMarking* GameUiObject::GetTextView(Name, Name) {
    NotBuilt("GameUiObject::GetTextView");
    return {};
}
void GameUiObject::SetGradientColor(bool, Name, Name) { NotBuilt("GameUiObject::SetGradientColor"); }
void GameUiObject::SetOutline(bool, Name, Name) { NotBuilt("GameUiObject::SetOutline"); }
UiButtonAnimeBase* GameUiObject::GetButton(eUiBtnType) {
    NotBuilt("GameUiObject::GetButton");
    return {};
}
UiButtonAnimeBase* GameUiObject::GetButton(Name) {
    NotBuilt("GameUiObject::GetButton");
    return {};
}
void GameUiObject::SetButtonCallbackAll(UiButtonHandler, UiButtonHandler, UiButtonHandler, int32_t) {
    NotBuilt("GameUiObject::SetButtonCallbackAll");
}
void GameUiObject::ResetButtonCallback() { NotBuilt("GameUiObject::ResetButtonCallback"); }
void GameUiObject::SetButtonEnableTouch(eUiBtnType, bool) { NotBuilt("GameUiObject::SetButtonEnableTouch"); }
void GameUiObject::SetButtonEnableTouchAndGray(eUiBtnType, bool) {
    NotBuilt("GameUiObject::SetButtonEnableTouchAndGray");
}
void GameUiObject::SetButtonUseEventCueue(bool) { NotBuilt("GameUiObject::SetButtonUseEventCueue"); }
void GameUiObject::SetBtnRaycastTarget(Name, bool) { NotBuilt("GameUiObject::SetBtnRaycastTarget"); }
void GameUiObject::SetRaycastTargetOffOtherButton() { NotBuilt("GameUiObject::SetRaycastTargetOffOtherButton"); }
void GameUiObject::SetRaycastTargetTempOff() { NotBuilt("GameUiObject::SetRaycastTargetTempOff"); }
void GameUiObject::SetRaycastTargetTempRecover() { NotBuilt("GameUiObject::SetRaycastTargetTempRecover"); }
void GameUiObject::SetButtonTouchEnableTempOff() { NotBuilt("GameUiObject::SetButtonTouchEnableTempOff"); }
void GameUiObject::SetButtonTouchEnableTempRecover() { NotBuilt("GameUiObject::SetButtonTouchEnableTempRecover"); }
void GameUiObject::SetAddLayout(Name, GameUiObject*, Name, Name) { NotBuilt("GameUiObject::SetAddLayout"); }
void GameUiObject::RemoveLayout(Name, GameUiObject*, Name) { NotBuilt("GameUiObject::RemoveLayout"); }
void GameUiObject::SetAddView(GameUiObject*, Name, Name) { NotBuilt("GameUiObject::SetAddView"); }
void GameUiObject::SetRemoveView(GameUiObject*, Name, Name) { NotBuilt("GameUiObject::SetRemoveView"); }
void GameUiObject::SetActive(bool) { NotBuilt("GameUiObject::SetActive"); }
bool GameUiObject::GetActive() const {
    NotBuilt("GameUiObject::GetActive");
    return {};
}
void GameUiObject::SetObjectLocalPos(float, float) { NotBuilt("GameUiObject::SetObjectLocalPos"); }
void GameUiObject::SetInitObjectLocalPos() { NotBuilt("GameUiObject::SetInitObjectLocalPos"); }
void GameUiObject::SetCallbackInitLayout(UiMenuHandler, int32_t) { NotBuilt("GameUiObject::SetCallbackInitLayout"); }
void GameUiObject::SetCallbackUpdate(UiMenuHandler) { NotBuilt("GameUiObject::SetCallbackUpdate"); }
void GameUiObject::SetLayerAnime(AbsoluteLayout*, Name, Name, bool, AnimEnd) {
    NotBuilt("GameUiObject::SetLayerAnime");
}
void GameUiObject::SetLayerAnime(Name, Name, Name, bool, Name, AnimEnd) { NotBuilt("GameUiObject::SetLayerAnime"); }
void GameUiObject::SetLayerAnime(AbsoluteLayout*, float, float, bool, AnimEnd) {
    NotBuilt("GameUiObject::SetLayerAnime");
}
void GameUiObject::SetLayerAnime(Name, float, float, bool, Name, AnimEnd) { NotBuilt("GameUiObject::SetLayerAnime"); }
void GameUiObject::SetSibilingLayerAnime(AbsoluteLayout*, Name, Name, bool, AnimEnd) {
    NotBuilt("GameUiObject::SetSibilingLayerAnime");
}
void GameUiObject::SetSibilingLayerAnime(Name, Name, Name, bool, Name, AnimEnd) {
    NotBuilt("GameUiObject::SetSibilingLayerAnime");
}
void GameUiObject::SetSibilingLayerAnime(AbsoluteLayout*, float, float, bool, AnimEnd) {
    NotBuilt("GameUiObject::SetSibilingLayerAnime");
}
void GameUiObject::SetSibilingLayerAnime(Name, float, float, bool, Name, AnimEnd) {
    NotBuilt("GameUiObject::SetSibilingLayerAnime");
}
void GameUiObject::SetSibilingLayerAnimeLabelPer(Name, Name, Name, float, Name, AnimEnd) {
    NotBuilt("GameUiObject::SetSibilingLayerAnimeLabelPer");
}
void GameUiObject::SetSibilingLayerAnimCount(Name, Name, Name) { NotBuilt("GameUiObject::SetSibilingLayerAnimCount"); }
void GameUiObject::SetAnimeSpeed(float) { NotBuilt("GameUiObject::SetAnimeSpeed"); }
bool GameUiObject::ChkLayerAnimePlaying(Name, Name) {
    NotBuilt("GameUiObject::ChkLayerAnimePlaying");
    return {};
}
bool GameUiObject::ChkLayerAnimePlayingSibling(Name, Name) {
    NotBuilt("GameUiObject::ChkLayerAnimePlayingSibling");
    return {};
}
float GameUiObject::GetAnimeCount(Name, Name) {
    NotBuilt("GameUiObject::GetAnimeCount");
    return {};
}
float GameUiObject::GetAnimeLabelKeyFrame(Name, Name, Name) {
    NotBuilt("GameUiObject::GetAnimeLabelKeyFrame");
    return {};
}
void GameUiObject::SetLayerNextAnime(Name, Name, Name, bool, Name) { NotBuilt("GameUiObject::SetLayerNextAnime"); }
void GameUiObject::SetSibilingLayerNextAnime(Name, Name, Name, bool, Name) {
    NotBuilt("GameUiObject::SetSibilingLayerNextAnime");
}
void GameUiObject::ContTaskUpdate() { NotBuilt("GameUiObject::ContTaskUpdate"); }
void GameUiObject::SetNextAnimeClearAll() { NotBuilt("GameUiObject::SetNextAnimeClearAll"); }
void GameUiObject::SetInOutLayer(Name, Name) { NotBuilt("GameUiObject::SetInOutLayer"); }
void GameUiObject::SetInOutAnime(Name, Name, bool) { NotBuilt("GameUiObject::SetInOutAnime"); }
void GameUiObject::SetInOutAnimWaitReq() { NotBuilt("GameUiObject::SetInOutAnimWaitReq"); }
void GameUiObject::SetInOutAnimInReq() { NotBuilt("GameUiObject::SetInOutAnimInReq"); }
void GameUiObject::SetInOutAnimOutReq() { NotBuilt("GameUiObject::SetInOutAnimOutReq"); }
void GameUiObject::SetInOutAnimReq(Name, Name, bool) { NotBuilt("GameUiObject::SetInOutAnimReq"); }
bool GameUiObject::ChkInOutAnimPlayingAll() {
    NotBuilt("GameUiObject::ChkInOutAnimPlayingAll");
    return {};
}
bool GameUiObject::ChkInOutAnimOutComp() {
    NotBuilt("GameUiObject::ChkInOutAnimOutComp");
    return {};
}
