#include "features/legion/LegionScreen.h"

#include "data/player/GameUser.h"
#include "features/events/ImageName.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiDialogMain.h"

// --- Layouts, place and leader

void LegionRes::LoadPlace(int32_t number) {
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG(ImageNameExtension::Name(ImageName::Event::eFormat::Bg, number));
}
void LegionRes::LoadLeader(int32_t legion_id, LegionMgr::eSpinePosId position) {
    m_Position = LegionMgr::GetTopSpineDispId(position);
    m_Leader.Load(LegionMgr::GetLeaderSpineId(legion_id));
}
bool LegionRes::IsResReady() {
    if (m_BgTexture && !m_BgTexture->IsLoaded()) return false;
    if (m_Leader.Chara() && !m_Leader.IsReady(m_Position)) return false;
    return PartsRes::IsResReady();
}
void LegionRes::ContInit() {
    PartsRes::ContInit();
    if (m_BgTexture) DiruzorOrizivUtil::UiSetBgTexture(&(*this)[0], m_BgTexture);
    if (m_Leader.Chara()) m_Leader.Stand(m_Position);
}
void LegionRes::Destroy() {
    m_Leader.Release();
    PartsRes::Destroy();
}

void OpenPlayerProfile(int64_t userId) {
    if (userId == GameUser::m_UserId)
        return MenuMan::MenuStackPush(
            New<MenuPlayerStatusStack>([] { MenuUiStatusPlayerBase::Instance()->Initialize(); }));
    MenuMan::MenuStackPush(New<MenuFriendStatusStack>([userId] {
        MenuUiStatusFriendBase::Instance()->Initialize(userId, GameUser::IsUserFollow(userId), false, -1, false);
    }));
}

// --- Numbers and rewards

std::string LegionNumber(int64_t number) { return UtilGame::GetNumberMsgCommaPlus(number, 999'999'999); }

void ShowLegionRewards(std::vector<LegionRewardList>& rewards, const std::string& title, const std::string& header) {
    auto shown = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : std::exchange(rewards, {})) shown->push_back({reward.kind, reward.value, reward.count});
    GameUiDialogMain::Instance()->SetDispDialogRewardList(std::move(shown), title, header);
}
