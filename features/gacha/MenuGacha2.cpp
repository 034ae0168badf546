#include "features/gacha/MenuGacha2.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "assets/GameSound.h"
#include "features/gacha/GachaGageWindow.h"
#include "features/gacha/GachaLayoutForm.h"
#include "features/gacha/GachaLimitTopForm.h"
#include "features/gacha/GachaTicketForm.h"
#include "features/gacha/GachaTickets.h"
#include "features/gacha/GachaTopForm.h"
#include "features/gacha/MenuGachaHistory.h"
#include "features/gacha/MenuGachaRate.h"
#include "features/home/MenuInfoStack.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "features/shop/ShopStoneBreakdown.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/GameObjectPool.h"
#include "ui/SpinePool.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/UiMenuBase.h"

using Tab = SceneHome::SceneTab;
using Part = GachaTopBaseLayoutRes::eLayoutAnchorPos;
using Guide = GachaLayoutForm::eSpineCharaBehavior;

// --- Opening

int32_t MenuGacha2::Find(const GachaTabs::Lineups& listed, const sPrevArgData* wanted) {
    if (!wanted) return 0;
    auto found = std::ranges::find_if(listed, [&](auto& lineup) {
        const int32_t id = IsStepUp(wanted->gachaType) ? lineup->gachaGroupId : lineup->gachaId;
        return lineup->gachaKind == wanted->gachaType && (wanted->gachaId < 1 || id == wanted->gachaId);
    });
    return found == listed.end() ? 0 : static_cast<int32_t>(found - listed.begin());
}

void MenuGacha2::ResInsert() {
    constexpr int32_t MODELS = 32;
    SpinePool::Prefab::SetRegulateParam(MODELS, MODELS);
    GameUpdate::ObjectPool()->Release(GameObjectPool::PoolKey::CardListLarge);
    m_Tabs = New<GachaTabs>();
    m_GachaLayoutRes = ResCreate<GachaTopBaseLayoutRes>();
    for (auto& lineup : m_GachaData->gachaList) {
        m_GachaLayoutRes->m_Pictures->Load("res_mtrl_gacha_btn_" + lineup->BannerImageId() + ".png");
        for (auto* name : {&lineup->imageFileName1, &lineup->imageFileName2, &lineup->imageFileName3})
            m_GachaLayoutRes->m_Pictures->Load(*name);
    }
    m_GachaTopForm = New<GachaTopForm>();
    m_GachaTopForm->SetResBase(ResCreate<GachaTopRes>());
    for (auto& ticket : GachaTickets::Held()) {
        auto res = ResCreate<GachaTopAndItemRes>();
        res->m_Ticket = ticket;
        m_GachaTicketForm.push_back(New<GachaTicketUseBaseForm>());
        m_GachaTicketForm.back()->SetResBase(res);
    }
    m_GachaNoahForm = New<GachaNoahForm>();
    m_GachaNoahForm->SetResBase(ResCreate<GachaNoahRes>());
    if (auto bags = GachaLimitTopForm::BagsOf(m_GachaData->gachaList); !bags.empty()) {
        m_GachaLimitTopForm = New<GachaLimitTopForm>();
        m_GachaLimitTopForm->m_SelectGachaData = std::move(bags);
        m_GachaLimitTopForm->SetResBase(ResCreate<GachaTopLuckyBugRes>());
    }
    MenuHomeBase::ResInsert();
}

template <class F>
void MenuGacha2::ForPanels(F act) {
    act(*m_GachaTopForm);
    if (m_GachaLimitTopForm) act(*m_GachaLimitTopForm);
    act(*m_GachaNoahForm);
    for (auto& panel : m_GachaTicketForm) act(*panel);
}

void MenuGacha2::FormInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    m_GachaLayoutForm = FormCreate<GachaLayoutForm>();
    m_GachaLayoutForm->SetResBase(m_GachaLayoutRes);
    m_GachaLayoutForm->PushBtnFunc = Late(this, &MenuGacha2::PushFrameBtn);
    m_GachaLayoutForm->ChanceTimeEndFunc = Late(this, [this] { m_GachaTopForm->ChanceTimeEnd(); });
    ForPanels([this](auto& panel) { FormAdd(&panel); });
    m_GachaTopForm->PushGachaBtnFunc =
        Late(this, [this](int32_t draws) { GachaStart(m_Shown, draws, m_GachaTopForm->Price().Of(draws), 0); });
    m_GachaTopForm->PushGachaInfoFunc = Late(this, &MenuGacha2::PushGachaInfo);
    m_GachaTopForm->PushPickUpInfoFunc = Late(this, &MenuGacha2::PushPickUpInfo);
    m_GachaTopForm->SwipeFunc = Late(this, [this](bool next) {
        if (m_JobMode == JOB_MODE::IDLE) next ? m_Tabs->Next() : m_Tabs->Prev();
    });
    for (auto& panel : m_GachaTicketForm)
        panel->PushGachaBtnFunc =
            Late(this, [this](int32_t draws, int32_t item) { GachaStart(m_Shown, draws, draws, item); });
    if (auto* bags = m_GachaLimitTopForm.Get()) {
        bags->SwipeFunc = m_GachaTopForm->SwipeFunc;
        bags->PushGachaBtnFunc =
            Late(this, [this](Lineup bag, int32_t cost) { GachaStart(bag, bag->repeatCount, cost, 0); });
        bags->PushGachaInfoFunc = Late(this, [this](Lineup bag) {
            if (m_JobMode == JOB_MODE::IDLE) MenuMan::MenuStackPush(New<MenuGachaRateStack>(bag));
        });
    }
    GameSound::Instance()->PlayBgm(eBgm::GACHA_TOP);
    if (auto* header = HomeResource::Instance()) {
        header->SetInOutAnime(true);
        header->PushBackHomeEvent = Late(this, &MenuGacha2::GoBackHome);
        header->CloseMiniShopLayoutEvent = Late(this, &MenuGacha2::ShowLineup);
    }
    m_JobMode = JOB_MODE::LOAD;
}

// The forms stand: the lineups come in, and what the opener wished for opens.
void MenuGacha2::Opened() {
    auto listed = GachaTabs::Listed(m_GachaData->gachaList);
    if (listed.empty()) {  // nothing is offered: the frame stays empty, and leads back
        m_GachaLayoutRes->Ui(Part::bl).SetActive(false);
        return Idle();
    }
    const int32_t selected = Find(listed, m_PrevArgData.Get());
    m_Tabs->Changed = Late(this, [this] {
        UiButtonNotifyBase::EndClick();
        m_PanelsAway = true;
        ForPanels([](auto& panel) { panel.SetOutAnim(); });
    });
    m_Tabs->Setup(m_GachaLayoutRes->Ui(Part::tr), std::move(listed), selected, m_GachaLayoutRes->m_Pictures.Get());
    ShowLineup();
    Idle();
    if (m_PrevArgData && !m_PrevArgData->QuestUnlockCharaID.empty()) {
        const auto& ids = m_PrevArgData->QuestUnlockCharaID;
        m_JobMode = JOB_MODE::BUSY;
        MenuMan::MenuStackPush(New<MenuCharaQuestUnlockDialogStack>(std::vector<int32_t>(ids.begin(), ids.end()),
                                                                    Late(this, &MenuGacha2::Idle)));
    } else if (m_PrevArgData && m_PrevArgData->scoutOpenFlg) {
        PushScoutButton();
    } else if (m_PrevArgData && m_PrevArgData->scoutGageMax > 0) {
        m_GachaLayoutForm->StartGaugeAnim(m_PrevArgData->totalScoutBefore, m_PrevArgData->totalScoutAfter);
    } else if (!m_PrevArgData || !m_PrevArgData->gachaPrevFlg) {
        m_GachaLayoutForm->SpineCharaAnimUpdate(Guide::START_00);
    }
}

// --- Every frame

void MenuGacha2::ContMain() {
    if (m_JobMode == JOB_MODE::NONE || m_JobMode == JOB_MODE::LEAVING) return;
    if (MenuMan::IsToGo(this)) return Leave();
    if (m_SendWhenCovered && m_Cover.IsClosed()) {
        m_SendWhenCovered = false;
        if (m_Performance) m_Performance->Release();
        SendDraw();
    }
    if (m_JobMode == JOB_MODE::LOAD) {
        bool ready = m_GachaLayoutForm->IsReady();
        ForPanels([&](auto& panel) { ready &= panel.IsReady(); });
        if (ready) Opened();
        return;
    }
    const bool empty = m_Tabs->All().empty();
    m_Stands = empty || m_Tabs->Cont();
    // A question is about what is shown.
    if (m_Stands && !empty && m_JobMode == JOB_MODE::IDLE && (m_PanelsAway || m_Shown != Selected())) {
        UiButtonNotifyBase::EndClick();
        if (m_JobMode == JOB_MODE::IDLE) ShowLineup();
    }
    SetTouch();
}

// What is open keeps the lobby from being touched, and nothing else does.
void MenuGacha2::SetTouch() {
    const bool touch = m_Active && m_JobMode == JOB_MODE::IDLE;
    m_BarsOff.Set(m_JobMode == JOB_MODE::BUSY);
    if (std::exchange(m_Touch, touch) == touch) return;
    m_GachaLayoutForm->SetActive(touch);
    ForPanels([&](auto& panel) { panel.SetActive(touch); });
    m_GachaLayoutForm->SetWaitFlg(touch);
    m_Tabs->SetActive(touch);
}
void MenuGacha2::SetActive(bool active) {
    m_Active = active;
    if (m_JobMode != JOB_MODE::NONE && m_JobMode != JOB_MODE::LOAD && m_JobMode < JOB_MODE::LEAVING) SetTouch();
}
void MenuGacha2::Idle() {
    if (m_Draw && std::exchange(m_Draw->again, false) && m_Performance) return m_Performance->SetOnceAgainSelectNo();
    m_Draw.reset();
    if (m_JobMode < JOB_MODE::LEAVING) m_JobMode = JOB_MODE::IDLE;
}

void MenuGacha2::ShowLineup() {
    if (m_Tabs->All().empty()) return;
    m_Shown = Selected();
    SceneHome::SetNowSceneArgment(Return(*m_Shown, nullptr));  // a later return begins there
    m_PanelsAway = false;
    m_GachaLayoutForm->InfoUpdate(m_Shown);
    m_GachaTopForm->InfoUpdate(m_Shown, m_GachaLayoutRes->m_Pictures.Get());
    if (m_GachaLimitTopForm) m_GachaLimitTopForm->InfoUpdate(m_GachaLayoutRes->m_Pictures.Get());
    for (auto& panel : m_GachaTicketForm) panel->InfoUpdate();
    ShowPanels();
    ForPanels([](auto& panel) { panel.SetInAnim(); });
}

void MenuGacha2::ShowPanels() {
    m_GachaLayoutRes->Ui(Part::bl).SetLayerDisp("root_m_gacha_bl_set_m_gacha_syoji",
                                                m_Shown->ticketType != GachaTopForm::TICKETS_ONLY);
    auto* list = m_GachaLayoutRes->Ui(Part::fr).UiBase()->ScrollSp();
    list->RemoveAllView(false);
    list->BeginAddView();
    const auto add = [&](GameUiObject& panel, bool shown) {
        const Vec2 size = UiScrollCell::SizeOf(&panel);
        panel.SetActive(shown);
        if (shown) list->AddViewV(panel.Root(), size.x, size.y);
    };
    add(*m_GachaTopForm->UiObject(), !ShowsBags());
    if (m_GachaLimitTopForm) add(m_GachaLimitTopForm->UiObject(), ShowsBags());
    for (auto& panel : m_GachaTicketForm)
        add(panel->UiObject(), GachaTickets::IsTaken(m_Shown->ticketType, panel->Ticket().ticketType));
    add(m_GachaNoahForm->UiObject(), GachaMoney::Of(*m_Shown).IsStone());
    list->EndAddView();
    list->ResetPosition();
    list->m_scrollRect->m_Vertical = !IsFirstDrawGuided();  // the guide points at the first draw
}

// --- Leaving

void MenuGacha2::ReopenWith(Ptr<sPrevArgData> argument) {
    m_LeavingVoicePlayFlg = false;
    SceneHome::Transition(Tab::SCENE_GACHA, argument, true);
}
void MenuGacha2::GoBackHome() {
    if (!m_GachaLayoutForm->IsReady()) return;
    m_GachaLayoutForm->SetOutAnim();
    m_GachaLayoutRes->m_Guide.SpineMoveOut();
    ForPanels([](auto& panel) { panel.SetOutAnim(); });
}
void MenuGacha2::Leave() {
    if (m_LeavingVoicePlayFlg && m_GachaLayoutForm && m_GachaLayoutForm->IsReady())
        m_GachaLayoutForm->SpineCharaAnimUpdate(Guide::END_00);
    ContRelease();
}
void MenuGacha2::ContRelease() {
    if (m_JobMode >= JOB_MODE::LEAVING) return;
    m_JobMode = JOB_MODE::LEAVING;
    m_BarsOff.Set(false);
    SpinePool::Prefab::ResetRegulateParam();
    if (m_Tabs) m_Tabs->Release();
    if (m_GachaLayoutRes) m_GachaLayoutRes->ForLayouts([](GameUiObject& part) { part.SetActive(false); });
    if (auto* header = HomeResource::Instance()) header->CloseMiniShopLayoutEvent = {};
}

bool MenuGacha2::IsFinish() {
    return m_JobMode == JOB_MODE::NONE ||
           (m_JobMode == JOB_MODE::LEAVING && !GameSound::Instance()->IsEnableVoice(GachaLayoutForm::VOICE_ID));
}

// --- What the buttons open

void MenuGacha2::PushFrameBtn(eUiBtnType type) {
    using B = eUiBtnType_;
    if (m_JobMode != JOB_MODE::IDLE || m_Tabs->All().empty()) return;
    if (type == B::Btn00) m_Tabs->Prev();
    if (type == B::Btn01) m_Tabs->Next();
    if (type == B::Btn02) PushItemInfo();
    if (type == B::Btn04) PushScoutButton();
    if (type == B::Btn05) MenuMan::MenuStackPush(New<MenuGachaHistoryStack>());
    if (type == B::Btn08) OnPushBoxReset();
    if (type == B::Btn03) CharacterCardMaxExtensionCom();
}

void MenuGacha2::PushItemInfo() {
    const GachaMoney money = GachaMoney::Of(*m_Shown);
    if (money.IsStone()) return MenuMan::MenuStackPush(New<MenuShopStoneBreakdownStack>());
    MenuMan::MenuStackPush(New<MenuGachaResourceInfoStack>(money));
}
void MenuGacha2::PushGachaInfo(eGachaInfo info) {
    if (m_JobMode != JOB_MODE::IDLE || SceneHome::IsTransition()) return;
    if (info == eGachaInfo::Gacha) MenuMan::MenuStackPush(New<MenuGachaRateStack>(m_Shown));
    if (info == eGachaInfo::Event) MenuMan::MenuStackPush(New<MenuInfoStack>(m_Shown->eventUrl));
}
