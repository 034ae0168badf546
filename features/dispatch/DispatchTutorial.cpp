#include "features/dispatch/DispatchTutorial.h"

#include <algorithm>
#include <utility>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/dispatch/DispatchTown.h"
#include "framework/util/OfPlayer.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HomeResource.h"

using Tutorial = DispatchTutorial;
using Id = GameTuto::eTutoDef;

namespace {
GameTuto& Tuto() { return *GameTuto::Instance(); }
// What it brings. Behind that the second one gets ready, so that the screen never stands open without the guide.
void ShowPresent(const std::vector<GameTuto::sRewardList>& rewards) {
    constexpr int32_t ON_THE_SAME_SCREEN = 3;
    Tuto().SetPlayFinish();
    Tuto().SetStartReq(Id::STEP_TUTO_FLAG008, ON_THE_SAME_SCREEN);
    if (rewards.empty()) return;
    auto shown = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : rewards) shown->push_back({reward.kind, reward.value, reward.count});
    GameUiDialogMain::Instance()->SetDispDialogRewardList(shown, "", UiMes(ui_PvPSeasonResultRewardHeader));
}
}  // namespace

bool Tutorial::IsSending() { return GameTuto::Instance() && Tuto().ChkPlayId(Id::STEP_TUTO_FLAG008); }
bool Tutorial::IsPlaying() { return IsSending() || (GameTuto::Instance() && Tuto().ChkPlayId(Id::STEP_TUTO_FLAG007)); }
void Tutorial::GoOn() {
    if (IsPlaying()) Tuto().SetStepScriptNext();
}
bool Tutorial::May(std::initializer_list<int32_t> waits) {
    if (!IsPlaying()) return true;
    if (std::ranges::find(waits, Tuto().GetStepScriptNeedInput()) == waits.end()) return false;
    Tuto().SetStepScriptNext();
    return true;
}

bool Tutorial::Enter() {
    constexpr int32_t BEFORE_THE_CHOICE = 19;
    if (!IsPlaying()) return true;
    if (Tuto().GetStepScript() <= BEFORE_THE_CHOICE) {
        auto& town = GameUser::Town();
        if (!std::ranges::all_of(town.GetDispatchCorp(), DispatchTown::IsHome)) return Skip(), false;
        // He chooses whom to send himself.
        if (const auto party = town.GetDispatchCorp(FIRST_AREA))
            party->ucharaId1 = party->ucharaId2 = party->ucharaId3 = party->ucharaId4 = party->ucharaId5 = 0;
    }
    GoOn();
    return true;
}
// Whoever has a party on its way knows all this, and may have too few others to send.
void Tutorial::Skip() {
    Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG007);
    Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG008);
    Tuto().SetPlayFinish();
}
void Tutorial::Cont(Object* screen) {
    if (!IsPlaying()) return;
    constexpr int32_t AFTER_THE_CHOICE = 40;
    const int32_t wait = Tuto().GetStepScriptNeedInput();
    if (wait == Wait::STEP_T008_START || (IsSending() && Tuto().GetStepScript() == AFTER_THE_CHOICE)) GoOn();
    static OfPlayer<int32_t> s_LastWait;  // enabling a button ends its press
    if (std::exchange(s_LastWait, wait) != wait && wait == Wait::STEP_T007_FINISH)
        if (auto* header = HomeResource::Instance()) header->SetButtonActive(true, eUiBtnType::Btn06);
    if (wait != Wait::STEP_T007_DISPATCH_UNIT_PRESENT) return;
    GoOn();
    Tuto().ComAccessFunc = Late(screen, ShowPresent);
    if (!Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG007)) ShowPresent({});
}
void Tutorial::Succeed() {
    if (IsSending()) Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG008, false);
}
