#include "features/quest/QuestSelectTitleForm.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "assets/UiDLTexture.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/VipUtils.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestBoosts.h"
#include "presentation/CardItemLayoutForm.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollListBase.h"

using Base = QuestSelectBaseTitleForm;
using Tuto = GameTuto::eTutoDef;

namespace {
constexpr const char *BUTTON = "con_btn_00", *DETAILS = "sw_set_m_quest_titlebar_set_m_quest_titlebar_dtl",
                     *CHAIN = "sw_set_m_quest_titlebar_set_m_quest_titlebar_chain", *BAR = "sw_set_m_quest_titlebar";
constexpr Color NONE_ACTIVE{0.3f, 0.3f, 0.3f, 1}, WHITE{1, 1, 1, 1};
constexpr int32_t COMMON_FOLDER_PICTURE = 101001, COMMON_CHARA_PICTURE = 300056;

void TutorialGoesOn() {
    auto& tuto = *GameTuto::Instance();
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG002) &&
        tuto.GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_OPEN_QUEST_FOLDER_1_2)
        tuto.SetStepScriptNext();
}
}  // namespace

// --- What all bars have

void Base::Bind(Ptr<GameUiObject> layout) {
    m_UiObj = std::move(layout);
    m_Size = UiScrollCell::SizeOf(m_UiObj);
    RectTrans = m_UiObj->Root()->GetRect();
}

void Base::JobExec() {
    if (!m_UiObj) return;
    if (m_Mode == MODE::INIT) {
        Ref<Base> self = this;
        m_UiObj->SetButtonCallbackAll(
            {},
            [self](auto*, auto& args) {
                if (self) self->CallBackBtnDecideLayout(args.BtnType());
            },
            [self](auto*, auto& args) {
                if (self) self->CallBackBtnOnClickLayout(args.BtnType());
            });
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        PanelInitLayout();
        for (auto& button : m_UiObj->ButtonList())
            if (button) BtnInitLayout(button->UiBtnType());
        m_Mode = MODE::UPDATE;
        if (m_FolderData) FolderInfoUpdate(m_FolderData), SetShow();  // it was filled before it was ready
    }
}

void Base::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void Base::SetActive(bool active) {
    if (m_UiObj) m_UiObj->SetRaycastTargetTemp(active);
}
void Base::SetShow() {
    if (m_UiObj) m_UiObj->SetActive(true);
}
void Base::SetDifficultyState(eDifficultyState state) {
    if (state == eDifficultyState::HARD && OpenFlg()) OpenState(false);
}
void Base::OpenState(bool open) {
    if (m_FolderData) m_FolderData->openFlg = open;
}
void Base::FolderOpen() {
    OpenState(true);
    if (FolderOpenFunc && m_FolderData) FolderOpenFunc(*Folder(m_FolderData));
}
void Base::FolderOpenTextureSet(bool open) {
    m_UiObj->SetTextureSlice("layer", open ? "img_m_quest_barclose" : "img_m_quest_baropen", "btn_img_01");
}
void Base::ChangeDifficultyStateTexture(eDifficultyState state) {
    if (state != eDifficultyState::NORMAL && state != eDifficultyState::HARD) return;
    for (const char* face : {"btn", "btn_ef"})
        m_UiObj->SetTextureSlice(
            "layer", state == eDifficultyState::HARD ? "img_m_quest_titlebar_02" : "img_m_quest_titlebar_01", face,
            BUTTON);
}
void Base::SetEnableTouch(bool enable) {
    if (m_UiObj) m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn00, enable);
}
void Base::SetBtnEnable(bool enable) {
    m_Enable = enable;
    if (!m_UiObj) return;
    const bool locked = enable && m_FolderData && m_FolderData->unlockFlg < 1 && m_FolderData->unlockItemId < 1;
    for (auto& button : m_UiObj->ButtonList())
        if (button) button->SetEnableTouch(enable && !locked);
}

void Base::SetPicture(GameUiObject& panel, const char* image, const char* const (&packs)[2], int32_t number,
                      int32_t common) {
    auto* place = panel.GetRawImageEx(image);
    auto* cache = UiDLTextureCache::Instance();
    if (!place || !cache) return;
    const auto slice = [](int32_t id) { return "img_m_quest_pnl_" + ToTextPadded(id, 7); };
    for (const char* pack : packs)
        if (cache->ChkTextureUVData(pack, slice(number))) return cache->Get(pack, place, slice(number));
    cache->Get(packs[0], place, slice(common));
}
void Base::ShowOrb(size_t index, const eClearType* type) {
    const std::string letter(1, static_cast<char>('a' + index)), orb = "img_m_quest_orb_" + letter;
    m_UiObj->SetImageDisp(orb, type != nullptr);
    if (type) m_UiObj->SetTextureSlice(orb, "img_m_quest_orb_" + ToTextPadded(std::max<int32_t>(*type, 0), 2));
}

// --- A folder's bar

Ptr<QuestSelectTitleForm> QuestSelectTitleForm::Setup(Ptr<GameUiObject> layout, Ptr<CardItemLayoutForm> dropItemIcon) {
    Bind(std::move(layout));
    m_Drop.Setup(m_UiObj, BAR, QuestDropBalloon::eSize::SMALL, std::move(dropItemIcon));
    m_UiObj->SetLayerDisp(CHAIN, false);
    SetDropBadgeActive(false);
    return this;
}

void QuestSelectTitleForm::JobExec() {
    Base::JobExec();
    if (m_Mode != MODE::UPDATE) return;
    if (m_ColorChange && !m_UiObj->ChkInOutAnimPlayingAll()) {
        m_ColorChange = false;
        if (m_FolderData) ShowLock();
    }
    m_Drop.Update();
}
void QuestSelectTitleForm::PanelInitLayout() {
    m_UiObj->SetActive(false);
    m_UiObj->SetText(0, "");
    m_UiObj->SetText(2, "");
}
void QuestSelectTitleForm::BtnInitLayout(eUiBtnType type) {
    auto* button = m_UiObj->GetButton(type);
    button->SetChangeState([self = Ref<QuestSelectTitleForm>(this)](auto before, auto) {
        if (self) self->ButtonState(before);
    });
    if (!GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG005)) return;
    button->SetEnableTouch(false);
    SetActive(false);
}

void QuestSelectTitleForm::SetShow() {
    const auto is = [](const std::function<bool()>& ask) { return ask && ask(); };
    const bool performs = m_FolderData && ChapterClearPerformanceFlg && GetOpenFolderIndexFunc &&
                          GetOpenFolderIndexFunc() == m_FolderData->listIndex;
    m_UiObj->SetActive(!performs && !(OpenFlg() && (is(GetOpenPanelFlgFunc) || is(GetOpenFolderFlgFunc))));
}
void QuestSelectTitleForm::SetDropBadgeActive(bool active) {
    QuestDropBalloon::SetShown(*m_UiObj, BAR, QuestDropBalloon::eSize::SMALL, active);
}
void QuestSelectTitleForm::SetTutorialMarkTitlePanel(bool shown) {
    m_UiObj->SetImageDisp("img_m_quest_ico_tutorial", shown);
}
void QuestSelectTitleForm::SetFolderUnlock() {
    if (m_FolderData) m_FolderData->unlockFlg = 2;
    m_UiObj->SetLayerDisp(CHAIN, false);
    m_UiObj->SetLayerColor(DETAILS, WHITE);
}

std::string QuestSelectTitleForm::NameText(const std::string& folderName) {
    const auto digits = std::ranges::find_if_not(folderName, [](char c) { return c >= '0' && c <= '9'; });
    const std::string start = CutUnits(folderName, std::max(static_cast<int32_t>(digits - folderName.begin()), 1));
    return "<size=36>" + start + "</size><size=24>" + folderName.substr(start.size()) + "</size>";
}
std::string QuestSelectTitleForm::RestTime() const {
    const auto& folder = *m_FolderData;
    if (folder.tabKind != eTabKind::EVENT || DateTimeExtension::isDefaultValue(folder.endDt) || folder.unlockFlg < 1)
        return {};
    const TimeSpan rest = folder.endDt - GameClock::ServerNow();
    if (rest.Days() > TIME_LIMIT_DISPLAY_DAYS) return {};
    return rest.ticks <= 0 ? ComMes(common_QuestTimeEnd) : DateTimeExtension::ToStringRestTime_HH_MM(rest);
}
bool QuestSelectTitleForm::IsOver() const {
    const auto& folder = *m_FolderData;
    return folder.tabKind == eTabKind::EVENT && !DateTimeExtension::isDefaultValue(folder.endDt) &&
           folder.endDt <= GameClock::ServerNow();
}

void QuestSelectTitleForm::FolderInfoUpdate(Folder folder) {
    m_FolderData = std::move(folder);
    if (!m_FolderData || m_Mode < MODE::UPDATE) return;
    const auto& data = *m_FolderData;
    m_UiObj->SetText(0, NameText(data.folderName));
    m_UiObj->SetText(2, RestTime());
    for (size_t i = 0; i < CLEAR_ORB_IMAGE_NUM; ++i)
        ShowOrb(i, i < data.clearTypeList.size() ? &data.clearTypeList[i] : nullptr);
    ShowLock();
    SetPicture(*m_UiObj, "img_m_quest_pnl", {"m_quest_pnl_01_pack_set", "m_quest_pnl_03_pack_set"}, data.backImageId,
               COMMON_FOLDER_PICTURE);
    ChangeDifficultyStateTexture(data.difficultyState);
    FolderOpenTextureSet(data.openFlg);
    if (m_BoostDtlForm && !std::exchange(m_BoostAddFlg, true))
        m_UiObj->SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
    const bool hasBoosts = m_BoostDtlForm && ShowQuestBoosts(*m_BoostDtlForm, data);
    if (m_NewBadgeObj) m_NewBadgeObj->UiObject()->SetActive(data.unreadCount > 0 && data.tabKind != eTabKind::EVENT);
    if (ChapterClearPerformanceFlg && GetOpenFolderIndexFunc && GetOpenFolderIndexFunc() == data.listIndex)
        m_UiObj->SetActive(false);
    m_Drop.Show(data.dropGoldBadgeFlg, data.dropItemData,
                GetDropItemIconAnimTimeFunc ? GetDropItemIconAnimTimeFunc() : 0);
    ShowVip(hasBoosts);
}

void QuestSelectTitleForm::ShowLock() {
    const auto& folder = *m_FolderData;
    auto* button = m_UiObj->GetButton(eUiBtnType::Btn00);
    const bool locked = folder.unlockFlg<1, hasKey = folder.unlockItemId> 0;
    m_UiObj->SetLayerDisp(CHAIN, locked);
    m_UiObj->SetLayerColor(DETAILS, locked ? NONE_ACTIVE : WHITE);
    if (locked) {
        m_UiObj->SetText(3, folder.releaseCondition);
        m_UiObj->SetImageDisp("img_txt_m_quest_lock_key", hasKey);
    } else {
        button->ForceOffIdle();
    }
    button->SetOnClickSeReq(locked ? eSeSys::DECIDE : eSeSys::OPEN);
    button->SetEnableTouch(m_Enable && (!locked || hasKey));
}

void QuestSelectTitleForm::ShowVip(bool hasBoosts) {
    auto* mark = _boostVipRes ? _boostVipRes->UiObject() : nullptr;
    if (!mark) return;
    const auto* vip = GameUser::VipList();
    const int32_t tab = m_FolderData->tabKind;
    const bool shown =
        vip && VipUtils::HasQuestVipEffect(vip->effect) && tab >= eTabKind::STORY && tab <= eTabKind::VASK;
    mark->SetActive(shown);
    if (!shown) return;
    m_UiObj->SetAddLayout(hasBoosts ? "c_parts_boost_vip" : "c_parts_boost_vip_2", mark);
    mark->SetLayerAnime("sub_c_parts_boost_vip", "s_00", "e_00", true);
}

// The map rests from the press until the bar has acted.
void QuestSelectTitleForm::CallBackBtnOnClickLayout(eUiBtnType type) {
    if (type != eUiBtnType::Btn00 || !m_FolderData || m_UiObj->ChkInOutAnimPlayingAll()) return;
    if (m_FolderData->unlockFlg != 0) {
        if (MainLayoutActiveSetFunc && !GameTuto::Instance()->ChkPlay()) MainLayoutActiveSetFunc(false);
    } else if (FolderUnlock && MainLayoutActiveScrActiveSetFunc) {
        MainLayoutActiveScrActiveSetFunc(false);
    }
    m_IsClickAnimation = true;
}
void QuestSelectTitleForm::ButtonState(UiButtonTypes::eState before) {
    if (before != UiButtonTypes::eState::Off || !std::exchange(m_IsClickAnimation, false)) return;
    if (MainLayoutActiveSetFunc) MainLayoutActiveSetFunc(true);
}
void QuestSelectTitleForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type != eUiBtnType::Btn00 || !m_FolderData) return;
    const Folder folder = m_FolderData;
    if (folder->unlockFlg == 0) {
        if (FolderUnlock) FolderUnlock(folder->listIndex);
        return;
    }
    if (IsOver()) {
        if (QuestLimitTime) QuestLimitTime();
        return;
    }
    if (auto& act = folder->openFlg ? FolderCloseFunc : FolderOpenFunc) act(*folder);
    TutorialGoesOn();
    m_IsClickAnimation = false;
}

// --- A character's bar

Ptr<QuestSelectCharaTitleForm> QuestSelectCharaTitleForm::Setup(Ptr<GameUiObject> layout) {
    Bind(std::move(layout));
    return this;
}
void QuestSelectCharaTitleForm::PanelInitLayout() {
    m_UiObj->SetActive(false);
    m_UiObj->SetText(0, "");
    m_UiObj->SetText(2, "");
}
void QuestSelectCharaTitleForm::BtnInitLayout(eUiBtnType type) {
    if (type == eUiBtnType::Btn00) m_UiObj->GetButton(type)->SetOnClickSeReq(eSeSys::DECIDE);
}

std::string QuestSelectCharaTitleForm::NameText(const std::string& folderName) {
    return Units(folderName) > 9 ? CutUnits(folderName, 8) + "…" : folderName;
}

void QuestSelectCharaTitleForm::ShowPerson(GameUiObject& panel, const ParamPerson* person) {
    SetPicture(panel, "img_m_quest_pnl_0300001", PACKS,
               person ? person->GetParam(ParamPerson::QUEST_TEXTURE_ID) : COMMON_CHARA_PICTURE, COMMON_CHARA_PICTURE);
}

void QuestSelectCharaTitleForm::FolderInfoUpdate(Folder folder) {
    m_FolderData = std::move(folder);
    if (!m_FolderData || m_Mode < MODE::UPDATE) return;
    const auto& data = *m_FolderData;
    m_UiObj->SetText(0, NameText(data.folderName));
    for (size_t i = 0; i < CLEAR_ORB_IMAGE_NUM; ++i) {
        const auto* type = i < data.clearTypeList.size() ? &data.clearTypeList[i] : nullptr;
        ShowOrb(i, type);
        m_UiObj->SetImageDisp(std::string("img_m_quest_lock_") + static_cast<char>('a' + i),
                              type && *type == eClearType::LOCK);
    }
    auto* button = m_UiObj->GetButton(eUiBtnType::Btn00);
    if (data.unlockFlg < 1) {
        button->SetEnableTouch(true);  // else it does not change its look
        button->ForceOffNoEnable(false);
    } else {
        button->ForceOffIdle();
        button->SetEnableTouch(m_Enable);
    }
    ShowPerson(*m_UiObj, GameParam::GetPersonFromDataId(data.backImageId));
    if (m_BoostDtlForm && !std::exchange(m_BoostAddFlg, true))
        m_UiObj->SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
    if (m_BoostDtlForm) ShowQuestBoosts(*m_BoostDtlForm, data, true);
    if (m_NewBadgeObj) m_NewBadgeObj->UiObject()->SetActive(data.unreadCount > 0);
    QuestDropBalloon::SetShown(*m_UiObj, BAR, QuestDropBalloon::eSize::SMALL, data.dropGoldBadgeFlg);
}

void QuestSelectCharaTitleForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type != eUiBtnType::Btn00 || !m_FolderData) return;
    const Folder folder = m_FolderData;
    if (folder->unlockFlg < 1) {
        if (FolderUnlock) FolderUnlock(folder->listIndex);
        return;
    }
    TutorialGoesOn();
    if (FolderOpenFunc) FolderOpenFunc(*folder);
}
