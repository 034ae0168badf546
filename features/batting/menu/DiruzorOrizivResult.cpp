#include "features/batting/menu/DiruzorOrizivResult.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/UtilEvent.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "ui/DiruzorOrizivUtil.h"

using Btn = eUiBtnType_;
using Container = DiruzorOrizivRewardContainer;
using Mgr = DiruzorOrizivMgr;
using Stack = DiruzorOrizivResultMenuStack;

namespace {
constexpr size_t PLACES = 4;
constexpr float STEP = 1.0f / 30;
const std::string OPENING = "sw_anim_result_item_open_temp_res_card_item_00";
Ptr<GameUiObject> CreatePart(const std::string& name) {
    return GameUiObject::Create("Layout/m_raid/" + name + "_layout_root", GameUiObject::eCanvasType::NONE, true,
                                GameUiObject::AnchorPosition::CENTER_CENTER, false, false,
                                GameUiObject::PoolType::Resident);
}
}  // namespace

// --- Rewards

Container::DiruzorOrizivRewardContainer(const std::vector<Reward_t>& rewards) {
    for (size_t i = 0; i < rewards.size(); i += PLACES) m_frameObjList.push_back(CreatePart("sub_m_raid_result_reward"));
    for (auto& won : rewards) {
        m_rewardList.push_back({won, CreatePart("sub_m_result_get_item"), {}, 0});
        m_rewardList.back().card.Load();
    }
}
bool Container::IsReady() const {
    return DiruzorOrizivUtil::UiIsReady(m_frameObjList) && std::ranges::all_of(m_rewardList, [](auto& reward) {
               return reward.m_uiObj->ChkInitLayout() && reward.card.IsReady();
           });
}
void Container::OnReady() {
    for (size_t i = 0; i < m_rewardList.size(); ++i) {
        auto& [won, ui, card, sound] = m_rewardList[i];
        card.AddTo(*ui, "temp_res_card_item_00_res_card_item_00");
        card.Show(won.kind, won.value);
        ui->SetText(0, "");
        ui->SetLayerDisp("sub_m_result_get_item_sw_anim_m_result_specially_eff", false);
        m_frameObjList[i / PLACES]->SetAddView(ui, "sw_set_m_raid_result_reward_m_result_get_item_0" +
                                                       ToText(static_cast<int32_t>(i % PLACES) + 1));
    }
    Hide();
}
void Container::AddView(LayoutUGUIScrollSupport& scroll) const {
    for (auto& frame : m_frameObjList) {
        frame->SetActive(true);
        frame->SetSibilingLayerAnime("result_row", "s_00", "e_00", false);
        scroll.AddViewV(frame->Root(), 0, DiruzorOrizivUtil::UiGetCellSize(frame).y);
    }
}
void Container::Hide() {
    for (auto& reward : m_rewardList) reward.m_uiObj->SetActive(false);
}

void Container::PlayAnimOpen() {
    Hide();
    m_reward_anim_idx = 0, isAnimFinished = false;
    m_mode.Req([this] { OpenNext(); }, STEP);
}
void Container::OpenNext() {
    if (m_reward_anim_idx >= m_rewardList.size()) {
        isAnimFinished = true;
        return m_mode.Req({});
    }
    Open(m_rewardList[m_reward_anim_idx++]);
    m_mode.Req([this] { OpenNext(); }, STEP);
}
void Container::Open(Reward& reward) {
    reward.m_uiObj->SetActive(true);
    reward.soundSec = 4 * STEP;
    reward.m_uiObj->SetSibilingLayerAnime(OPENING, "s_00", "e_00", false, {}, Late(this, [this, &reward] {
                                              reward.m_uiObj->SetText(
                                                  0, UtilEvent::GetItemNumStr(reward.won.kind, reward.won.count));
                                          }));
}
void Container::Update(float sec) {
    m_mode.Exec(sec);
    for (auto& reward : m_rewardList)
        if (reward.soundSec > 0 && (reward.soundSec -= sec) <= 0)
            GameSound::Instance()->PlaySeBattle(eSeBattle::RESULT_GET);
}
void Container::Release() {
    for (auto& reward : std::exchange(m_rewardList, {})) {
        reward.card.Release();
        reward.m_uiObj->SetRelease();
    }
    for (auto& frame : std::exchange(m_frameObjList, {})) frame->SetRelease();
}

// --- The windows

namespace {
class DiruzorOrizivPracticeResultForm : public DiruzorOrizivWindowForm {
public:
    using OnExit = std::function<void(int32_t exitId)>;
    explicit DiruzorOrizivPracticeResultForm(OnExit onExit, const char* layout = "root_m_event_bat_result_trn_cc")
        : DiruzorOrizivWindowForm({std::string("m_event_bat/") + layout}) {
        Gone = [exitId = m_ExitId, onExit = std::move(onExit)] { onExit(*exitId); };
    }

protected:
    void Fill() override {
        const auto result = Mgr::PlayResultInfo();
        SetCourse(0);
        const std::pair<int32_t, std::string> texts[] = {{1, ComMes(common_DiruzorOriziv_Result_HomeRunNum)},
                                                         {2, ToText(result.m_HomeRunNum)},
                                                         {5, ComMes(common_DiruzorOriziv_Result_TwoBreakNum)},
                                                         {6, ToText(result.m_TwoBreakNum)}};
        for (auto& [number, text] : texts) Window().SetText(number, text);
        Window().SetText(TitleText(), ComMes(common_DiruzorOriziv_Result_Title));
        Window().SetBtnText(Btn::Btn00, ComMes(common_DiruzorOriziv_Result_ButtonRetry));
        Window().SetBtnText(Btn::Btn01, ComMes(common_DiruzorOriziv_Result_ButtonBack));
    }
    void PushBtn(eUiBtnType type) override {
        if (type == Btn::Btn00) return Retry();
        Close();
    }
    virtual int32_t TitleText() const { return 7; }
    virtual void Retry() { Leave(Stack::EXIT_Retry); }
    void Leave(int32_t exitId) { *m_ExitId = exitId, Close(); }

private:
    const std::shared_ptr<int32_t> m_ExitId = std::make_shared<int32_t>(Stack::EXIT_Back);
};

class DiruzorOrizivResultForm : public DiruzorOrizivPracticeResultForm {
public:
    explicit DiruzorOrizivResultForm(OnExit onExit)
        : DiruzorOrizivPracticeResultForm(std::move(onExit), "root_m_event_bat_result_cc") {}
    void Destroy() override {  // before the window, which would take them with it
        if (auto rewards = std::exchange(m_Rewards, nullptr)) rewards->Release();
        DiruzorOrizivPracticeResultForm::Destroy();
    }

protected:
    void Fill() override {
        DiruzorOrizivPracticeResultForm::Fill();
        const Mgr::EndInfo none, &reply = Mgr::NetEndBattingData() ? *Mgr::NetEndBattingData() : none;
        const std::pair<int32_t, std::string> texts[] = {
            {3, "="},
            {4, ComMes(common_DiruzorOriziv_YuPoint, {reply.hrNumPoint})},
            {7, "="},
            {8, ComMes(common_DiruzorOriziv_YuPoint, {reply.twoBreakPoint})},
            {9, DiruzorOrizivUtil::GetItemName(reply.getItemId)},
            {10, ComMes(common_DiruzorOriziv_YuPoint, {reply.hrNumPoint + reply.twoBreakPoint})},
            {13, ComMes(common_DiruzorOriziv_Result_AchievementReward)},
            {14, ComMes(common_DiruzorOriziv_Result_EarnedReward)}};
        for (auto& [number, text] : texts) Window().SetText(number, text);
        AddCard("res_card_item_00", eRewardKind::ITEM, reply.getItemId);
        // A course that has opened is told of first.
        int32_t opened = 0;
        const bool isNew = Mgr::CheckNewOpenBattingId(opened);
        Window().SetButtonVisible(Btn::Btn00, !isNew);
        if (isNew) Window().SetLayerAnime("leave", "alone", "alone", false);
        m_Rewards = New<Container>(std::vector<RewardList>(reply.rewardList.begin(), reply.rewardList.end()));
    }
    bool IsFilled() const override { return DiruzorOrizivPracticeResultForm::IsFilled() && m_Rewards->IsReady(); }
    void FillList() override {
        DiruzorOrizivPracticeResultForm::FillList();
        m_Rewards->OnReady();
        if (auto* scroll = ScrollSupport()) {
            scroll->RemoveAllView(false);
            scroll->ResetPosition();
            scroll->BeginAddView();
            m_Rewards->AddView(*scroll);
            scroll->EndAddView();
        }
        m_Rewards->PlayAnimOpen();
    }
    void Cont() override { m_Rewards->Update(GameUpdate::GetFrameSec()); }
    int32_t TitleText() const override { return 12; }
    void Retry() override {
        MenuMan::MenuStackPush(New<DiruzorOrizivStartConfirmMenuStack>(Mgr::PlayBattingId(), Late(this, [this](bool start) {
                                                                           if (start) Leave(Stack::EXIT_Retry);
                                                                       })));
    }

private:
    Ptr<Container> m_Rewards;
};
}  // namespace

Ptr<HomeWindowForm> Stack::CreateForm() {
    if (Mgr::IsPracticeMode()) return New<DiruzorOrizivPracticeResultForm>(m_OnExit);
    return New<DiruzorOrizivResultForm>(m_OnExit);
}
