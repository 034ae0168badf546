#include "features/quest/ClearHistoryWindow.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/quest/ClearOrgMenuStackTypes.h"
#include "features/quest/QuestDetailsForm.h"
#include "features/status/CardDataUtil.h"
#include "features/status/MenuUiStatusItem.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Menu = ClearWindowMenu;
using Btn = eUiBtnType_;

namespace {
constexpr const char* IN_OUT = "root_m_clearhistory_win_set_c_win_l";
}  // namespace

void ClearWindowMenuStack::MenuInsert() {
    MenuCreateMissing<MenuUiStatusPlayerBase>(*this);
    MenuCreateMissing<MenuUiStatusFriendBase>(*this);
    MenuCreateMissing<MenuUiStatusPlayer>(*this);
    MenuCreateMissing<MenuUiStatusFriend>(*this);
    MenuCreateMissing<MenuUiStatusItem>(*this);
    CreateHeaderAndBar(*this);
    MenuCreate<ClearWindowMenu>()->Setup(m_Form, m_QuestType, m_QuestId, m_UserQuestId);
}

// --- The menu

Menu::ClearWindowMenu() { m_BackKey.Set(Late(this, &Menu::OnClickClose)); }
void Menu::Setup(QuestDetailsForm* form, int32_t questType, int32_t questId, int64_t userQuestId) {
    m_QuestDetailForm = form, m_QuestType = questType, m_QuestId = questId, m_UserQuestId = userQuestId;
}
void Menu::ComInsert() {
    auto com = ComCreate<ClearHistoryCom>();
    com->SetSendData(m_QuestType, m_QuestId);
    com->onSucceeded = Late(this, [this](auto& data) { m_NetClearHistoryData = data; });
}
void Menu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_Res = ResCreate<ClearWindowRes>();
}
void Menu::FormInsert() {
    m_Res->OnClickCharaIcon = Late(this, [this](int64_t userId) {
        if (m_WaitModeFlag) OpenProfileOf(userId);
    });
    m_Res->OnClickDetail = Late(this, &Menu::OnClickDetail);
    m_Res->m_UiObj->OnClick(Late(this, [this](auto&, auto& args) {
        if (args.BtnType() == Btn::Close || args.BtnType() == Btn::Scr) OnClickClose();
    }));
    m_Res->InitUI(m_NetClearHistoryData.clearCorpsList);
    m_Res->FadeIn();
    m_Place.Open();
    Wait();
}
// Both windows make room for a profile.
void Menu::ContMain() {
    m_ActMode.Exec();
    if (m_BaseMode != BASEMODE::MENU_IDLE) return;
    if (!m_Place.HasTurned(MenuMan::FindStackType<ClearWindowMenuStack>())) return;
    m_Res->m_UiObj->SetActive(!m_Place.IsCovered());
    if (m_QuestDetailForm) m_QuestDetailForm->UiObject()->SetActive(!m_Place.IsCovered());
}
void Menu::ContRelease() {
    m_ActMode.ForceExit();
    m_BackKey.Clear();
}

void Menu::Wait() {
    m_ActMode.Req([this](int32_t act) {
        if (act != ActMode::ACT_EXEC) m_WaitModeFlag = act == ActMode::ACT_INIT;
    });
}
void Menu::WhenFaded(std::function<void()> then) {
    m_ActMode.Req([this, then = std::move(then)](int32_t act) {
        if (act == ActMode::ACT_INIT) m_Res->FadeOut();
        if (act == ActMode::ACT_EXEC && !m_Res->IsFading()) then();
    });
}

void Menu::OnClickClose() {
    if (!m_WaitModeFlag) return;
    WhenFaded([] {
        if (auto stack = MenuMan::FindStackType<ClearWindowMenuStack>()) MenuMan::MenuStackPop(stack);
    });
}

void Menu::OnClickDetail(const std::vector<UserCharaList>& list) {
    if (!m_WaitModeFlag) return;
    auto argument = New<ClearOrgMenuStackTypes::PrevData>();
    argument->UserQuestId = m_UserQuestId;
    argument->m_UserCharaList = list;
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    WhenFaded([this, argument] {
        SceneHome::Transition(SceneHome::SceneTab::SCENE_CLEAR_ORG, argument);
        Wait();
    });
}

// --- The window

void ClearWindowRes::ContLoad() {
    m_UiObj = CreateUI("Layout/m_clearhistory_win/root_m_clearhistory_win_layout_root", eCanvasType::NONE, true,
                       AnchorPosition::AUTO);
    m_UiObj->SetText(2, UiMes(ui_UserQuestClearWindowTitle));
    m_ScrollList =
        UiScrollList::Create(m_UiObj->UguiRuntime(), m_UiObj->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    constexpr int32_t CELLS = 10;
    if (m_ScrollList) m_ScrollList->Initialize<ClearWindowCell>(CELLS, 1, 0, 0, 0, 0, this);
}
void ClearWindowRes::ContInit() { m_UiObj->SetInOutLayer(IN_OUT); }
bool ClearWindowRes::IsResReady() {
    return m_mode == MODE::END && (!m_ScrollList || m_ScrollList->ContLoadMain()) && HomeResBase::IsResReady();
}
void ClearWindowRes::Destroy() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    HomeResBase::Destroy();
}
void ClearWindowRes::FadeIn() {
    m_UiObj->SetCanvasType(eCanvasType::OVER);
    m_UiObj->SetInOutAnimInReq();
}
bool ClearWindowRes::IsFading() const { return m_UiObj->ChkLayerAnimePlayingSibling(IN_OUT); }

void ClearWindowRes::InitUI(const ReplyList<sClearCorpsList>& list) {
    m_List.clear();
    for (auto& entry : list) m_List.push_back(std::make_shared<const sClearCorpsList>(entry));
    if (!m_ScrollList || m_List.empty()) return;
    m_ScrollList->SetItemList(static_cast<int32_t>(m_List.size()),
                              Late(this, [this](int32_t i) { return ScrollValue(m_List[static_cast<size_t>(i)]); }),
                              true);
}

// --- Somebody who has cleared it

void ClearWindowCell::Create(const ScrollValue& option) {
    if (auto* owner = option.Get<ClearWindowRes*>()) m_Owner = *owner;
    m_UiObject = CreateUi("Layout/m_clearhistory_win/sub_m_clearhistory_list_cell_layout_root");
    for (auto& card : m_CardLayoutList) {
        card = New<CardILayout>();
        card->SetLayout();
    }
}
bool ClearWindowCell::IsReady() { return UiScrollCell::IsReady() && AllReady(m_CardLayoutList); }
void ClearWindowCell::Release() {
    UtilGame::SafeReleaseArray(m_CardLayoutList);
    UiScrollCell::Release();
}
Vec2 ClearWindowCell::GetSize() { return UiScrollCell::GetSize() + Vec2{0, 10}; }
void ClearWindowCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    for (size_t i = 0; i < m_CardLayoutList.size(); ++i)
        m_UiObject->SetAddLayout("m_quest_unit_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2),
                                 m_CardLayoutList[i]->RootLayout());
    m_UiObject->OnClick(Late(this, &ClearWindowCell::Pressed));
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}
void ClearWindowCell::Pressed(eUiBtnType type) {
    if (!m_Data || !m_Owner) return;
    const CellData data = m_Data;
    if (type == Btn::Btn00 && m_Owner->OnClickCharaIcon) m_Owner->OnClickCharaIcon(data->userId);
    if (type == Btn::Btn10 && m_Owner->OnClickDetail)
        m_Owner->OnClickDetail({data->userCharaList.begin(), data->userCharaList.end()});
}

void ClearWindowCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* data = item.Get<CellData>();
    m_Data = data ? *data : nullptr;
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
    if (!m_Data) return;
    m_UiObject->SetText(0, m_Data->userName);
    m_UiObject->SetBtnText(Btn::Btn10, UiMes(ui_UserQuestClearDetailBtn));
    if (auto* face = m_UiObject->GetRawImageEx("res_card_i"))
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(m_Data->mCharaId))
            LayoutCache::GetIconChara(chara->GetSpineNo(), face);
    m_UiObject->SetLayerDisp("sub_m_clearhistory_list_cell_img_m_legion_beginner_icon",
                             m_Data->beginnerDate > GameClock::ServerNow());
    for (size_t i = 0; i < MAX_CARD_NUM; ++i) {
        auto& card = *m_CardLayoutList[i];
        const auto& charas = m_Data->userCharaList;
        const UserCharaList* chara = i < charas.size() ? &charas[i] : nullptr;
        if (!chara || chara->mCharaId < 1) {
            card.NoSetUnit(false);
            continue;
        }
        card.SetExSkillStatus(CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(*chara)));
        card.SetUnitId(chara->mCharaId);
        card.SetPicture();
    }
}
