#include "battle/calc/BtlDrama.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/ScenePlayer.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"

namespace {
void SetOverCamera(bool enable) {
    auto* object = ScenePlayer::Find("OverCamera");
    if (auto* camera = object ? object->Get<Camera>() : nullptr) camera->SetEnabled(enable);
}
}  // namespace

bool BtlDrama::Start(const std::string& id, bool betweenWaves) {
    auto* player = GameEventScriptMain::Instance();
    std::string file = id.size() < 2 ? "" : GameEventScriptUtility::ConvEventNoToFileName(id);
    if (!player || file.empty()) return false;
    using Type = GameEventScriptMain::eLayoutType;
    player->SetEventStartReq(file, betweenWaves, false, betweenWaves ? Type::BATTLE : Type::NORMAL);
    SetOverCamera(false);
    return true;
}

bool BtlDrama::IsPlaying() { return GameEventScriptMain::Instance()->EventPlayFg(); }
void BtlDrama::End() { SetOverCamera(true); }
