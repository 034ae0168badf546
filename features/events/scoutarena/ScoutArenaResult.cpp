#include "features/events/scoutarena/ScoutArenaResult.h"

#include "assets/ComImageLoad.h"
#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "data/player/OwnerCorps.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/ImageName.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Menu = ScoutArenaResultMenu;
using Cell = ScoutArenaResultItemCell;

namespace {
const ScoutArenaBattleResultDataClass* Fight() { return GameBattle::ScoutArenaBattleResultData.get(); }
// Opened without a fight behind it there is nothing to tell.
bool HasResult() {
    return Fight() && Fight()->data && GameBattle::ScoutArenaBattleData && GameBattle::ScoutArenaBattleData->data;
}
}  // namespace

void ScoutArenaResultStack::MenuInsert() { MenuCreate<ScoutArenaResultMenu>(); }

// --- The flow

Menu::~ScoutArenaResultMenu() { GameBattle::ScoutArenaBattleResultData = nullptr; }

void Menu::ResInsert() {
    if (HasResult()) {
        m_Res = ResCreate<ArenaResultRes>();
        m_Res->Setup(eArena::SCOUT, Fight()->result == eBattleResult::WIN,
                     ScoutArenaMgr::Instance()->GetLeadeSpineId());
    }
    MenuHomeBase::ResInsert();
}
void Menu::FormInsert() {
    if (!m_Res) return;
    m_Form = FormCreate<ScoutArenaResultForm>();
    m_Form->SetResBase(m_Res);
    m_Form->OnClickNext = Late(this, [this] {
        if (m_Step == eStep::END) SceneHome::Transition(SceneHome::SceneTab::SCENE_SCOUT_ARENA_TOP, {}, true);
    });
}

void Menu::ContMain() {
    constexpr int32_t WAIT_FRAMES = 12;
    if (m_BaseMode != BASEMODE::MENU_IDLE) return;
    switch (m_Step) {
        case eStep::LOAD:
            if ((m_Form && !m_Form->IsShown()) || !SceneHome::IsSeen()) return;
            m_Step = eStep::LOGO;
            if (!m_Form) return SceneHome::Transition(SceneHome::SceneTab::SCENE_SCOUT_ARENA_TOP, {}, true);
            m_Form->ShowOutcome();
            return OnArrivalReward();
        case eStep::LOGO:
            if (m_Form && m_Form->IsLogoEnd()) m_Step = eStep::DIALOG;
            return;
        case eStep::DIALOG:
            if (MenuMan::IsCurrentMenuType<MenuRewardGetWindowStack>() || ++m_BtnOnCnt < WAIT_FRAMES) return;
            m_Form->SetNextEnable(true);
            m_Step = eStep::END;
            return;
        default:
            return;
    }
}

void Menu::OnArrivalReward() {
    MenuRewardGetWindowTypes::RewardList list;
    for (auto& reward : Fight()->data->eventArrivalRewardList)
        list.push_back(
            {reward.kind, reward.value, reward.count, reward.levelMax, reward.level, reward.awaken, reward.transcends});
    if (!list.empty())
        MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(std::move(list), nullptr, 1,
                                                             UiMes(ui_TowerEventArrivalRewardWindowsTitle), 1,
                                                             UiMes(ui_ScoutArenaEventArrivalRewardWindowsText, {""})));
}

// --- What is shown

void ScoutArenaResultForm::Fill() {
    const auto& reply = *Fight()->data;
    const auto& own = ScoutArenaMgr::Instance()->GetRaidCorpData();
    auto& list = Ui(Part::LIST);
    Ui(Part::TITLE).SetLayerDisp("root_m_result_unit_tl_img_result_titletxt_pvp", false);
    ShowOwn(own.m_CorpsName, own.m_CharaDbId);
    ShowOpponent(reply.pvpOpList, GameBattle::ScoutArenaBattleData->data->opCorpList);
    list.SetText(2, UiMes(ui_ScoutArena_ChainBonus01, {GetAutoHiligth(reply.currentWinBonus)}));
    list.SetTextBestFit(2, true);
    if (auto* words = list.GetText(2)) words->SetItalic(true);
    list.SetText(3, ComMes(common_Drop));
    SetNextEnable(false);

    const std::string logo =
        ImageNameExtension::Name(ImageName::Event::eFormat::Logo, ScoutArenaMgr::Instance()->m_TitleTextureId);
    ComImageLoad::SetRequest(logo, Late(this, [this](const TexturePtr& image) {
                                 if (image && m_Res)
                                     Ui(Part::HEAD).SetTextureChange("layer", image, "img_m_event_scout_title");
                             }));

    if (reply.rewardList.empty()) return;
    constexpr int32_t CELLS = 12, LINE = 3;
    m_ScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<Cell>(CELLS, LINE, 0, 0, 0, 0);
}
void ScoutArenaResultForm::ContWaitMain() {
    constexpr int32_t EVENT_COIN = 383;
    if (!m_ScrollList || m_ListFilled || !m_ScrollList->ContLoadMain()) return;
    m_ListFilled = true;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(Fight()->data->rewardList.size()),
        [rewards = Fight()->data->rewardList](int32_t i) -> ScrollValue {
            const auto& reward = rewards[static_cast<size_t>(i)];
            return Cell::Item{reward, i > 0 && reward.value == EVENT_COIN};
        },
        true);
}
void ScoutArenaResultForm::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    HomeForm::ContRelease();
}
void ScoutArenaResultForm::SetNextEnable(bool enable) {
    if (auto* next = Ui(Part::FOOT).GetButton(eUiBtnType::Btn00)) next->ForceOff(enable);
}

// --- An item

Cell::~ScoutArenaResultItemCell() = default;
void Cell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_event_scout_result/sub_m_event_scout_result_get_item_layout_root");
    m_CardItemLayout = New<CardItemLayout>();
    m_CardItemLayout->SetLayout();
}
bool Cell::IsReady() { return UiScrollCell::IsReady() && m_CardItemLayout->GetIsReadyLayout(); }
void Cell::Release() {
    UtilGame::SafeRelease(m_CardItemLayout);
    UiScrollCell::Release();
}
void Cell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr const char *EXID_ANIM_ROOT = "sw_anim_m_event_scout_result_item_open_temp_res_card_item_00",
                         *EXID_ANIM_SPECIAL =
                             "sw_anim_m_event_scout_result_specially_eff_img_m_result_specially_eff_1_1";
    const Item& won = *item.Get<Item>();
    m_UiObject->SetActive(true);
    m_UiObject->SetAddLayout("res_card_item_00", m_CardItemLayout->RootLayout());
    m_CardItemLayout->SetRewardItem(won.reward.kind, won.reward.value);
    m_CardItemLayout->SetPicture();
    m_UiObject->SetText(0, won.reward.count);
    m_CardItemLayout->BoostSLayout()->SetActive(won.bonus);
    m_UiObject->SetLayerDisp(EXID_ANIM_SPECIAL, won.bonus);
    if (won.bonus) m_UiObject->SetLayerAnime(EXID_ANIM_SPECIAL, "s_00", "e_00", true);
    m_UiObject->SetLayerAnime(EXID_ANIM_ROOT, "s_00", "e_00", false);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
