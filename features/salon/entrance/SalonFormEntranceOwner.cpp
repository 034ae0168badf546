// The owner at the door, who tells how the guild's rank has changed.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/data/SalonNetData.h"
#include "features/salon/entrance/SalonFormEntrance.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/home/HomeResource.h"

using Form = SalonFormEntrance;

// The panel at the upper left, and the flowers.
void SalonFormEntrance::SetGVGRelation(eFlowerType type) {
    auto& info = *SalonNetData::NetSalonInfo();
    const bool flowers =
        type == eFlowerType::PROMOTION ? info.gvgRankBefore < info.gvgRankAfter : info.sallyStatus == 1;
    if (flowers && SalonMenuBase::Info()->m_FormBg) SalonMenuBase::Info()->m_FormBg->SetFlowerImage(type);
    constexpr int32_t RANK_MAX = 9;
    Top("TL").SetTextureSlice("img_m_guild_club_runk_00",
                              "img_m_guild_club_runk_" + ToTextPadded(std::clamp(info.gvgRank, 1, RANK_MAX) - 1, 2));
    Top("TL").SetText(2, info.differentName);
    InfoPanelDisp(true);
}

void SalonFormEntrance::UpdateOwnerSpineInitWait() {
    if (!m_SpineModData.Load(GameDefine::SPINE_ID_CABA_OWNER)) return;
    SetGVGRelation(eFlowerType::PROMOTION);
    m_OwnerFiles.Fetch("m_hostess_owner");
    m_Update = &Form::UpdateOwnerMessageResourceLoadWait;
}

void SalonFormEntrance::UpdateOwnerMessageResourceLoadWait() {
    if (!m_OwnerFiles.IsReady()) return;
    m_OwnerTalkDataList = m_OwnerFiles.Read().Records<SalonOwnerTalkData>();
    m_Update = &Form::UpdateOwnerFadeIn;
}

void SalonFormEntrance::UpdateOwnerFadeIn() {
    constexpr int32_t OWNER_NAME = 1610, LINE = 4;
    if (--m_StartWait > 0) return;
    GameManager::FadeIn();
    GameSound::Instance()->PlayBgm(eBgm::CONF_CABA_MANAGE);
    ShowHomeBars();
    TalkPanelIn();
    SetNamePlate(true);
    SetSpeaker(OWNER_NAME);
    // One line each for a rise, for none and for a fall.
    auto& info = *SalonNetData::NetSalonInfo();
    const size_t row = info.gvgRankAfter > info.gvgRankBefore ? 0 : info.gvgRankAfter == info.gvgRankBefore ? 1 : 2;
    if (row < m_OwnerTalkDataList.size()) {
        Lec("BC").SetText(LINE, m_OwnerTalkDataList[row].m_Talk.m_Text);
        m_SpineModData.Look(m_OwnerTalkDataList[row].m_Talk.m_Skin);
    }
    TopButtonEnable(true);
    m_Update = &Form::UpdateOwnerMessage;
}

std::vector<SalonFormEntrance::sGvgRankRewardList> SalonFormEntrance::RewardPutTogether(
    const std::vector<sGvgRankRewardList>& rewards) {
    std::vector<sGvgRankRewardList> merged;
    for (auto& reward : rewards) {
        auto same = std::ranges::find_if(
            merged, [&](auto& one) { return one.kind == reward.kind && one.value == reward.value; });
        if (same != merged.end()) {
            same->count += reward.count;
            continue;
        }
        // Behind the last of its kind.
        auto last = std::find_if(merged.rbegin(), merged.rend(), [&](auto& one) { return one.kind == reward.kind; });
        merged.insert(last == merged.rend() ? merged.end() : last.base(), reward);
    }
    return merged;
}

void SalonFormEntrance::UpdateOwnerRewardInit() {
    constexpr int32_t TITLE = 1587;
    TopButtonEnable(false);
    auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : RewardPutTogether(SalonNetData::NetSalonInfo()->gvgRankRewardList))
        rewards->push_back({reward.kind, reward.value, reward.count});
    if (rewards->empty()) {
        m_Update = &Form::UpdateOwnerFadeOutInit;
        return;
    }
    Lec("BC").SetLayerDisp("sw_anim_m_guild_club_lec_talk_pnl_anim_guild_club_lec_next", false);
    m_Update = &Form::UpdateDialogWait;
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogRewardList(rewards, {}, ComMes(TITLE));
            dialog.SetDispDialogScrButton();
            dialog.SetOpenSe(eSeSys::CABA_CHOOSE);
            dialog.SetBtnSe(GameUiDialogMain::eBtnType::CLOSE, eSeSys::CABA_DEC);
        },
        this, &Form::OwnerRewardRead);
}

void SalonFormEntrance::OwnerRewardRead() {
    m_AddMoneyWaitTimer = 2;
    m_Update = &Form::UpdateAddMoneyWait;
}
void SalonFormEntrance::UpdateAddMoneyWait() {
    m_AddMoneyWaitTimer -= GameUpdate::GetFrameSec();
    if (m_AddMoneyWaitTimer <= 0) m_Update = &Form::UpdateOwnerFadeOutInit;
}

void SalonFormEntrance::UpdateOwnerFadeOutInit() {
    SetTalkTouch(false);
    GameManager::FadeOut(1);
    m_Update = &Form::UpdateOwnerFadeOutWait;
}
void SalonFormEntrance::UpdateOwnerFadeOutWait() {
    if (GameManager::IsFading()) return;
    m_SpineModData.Release();
    SetGVGRelation(eFlowerType::WIN);
    m_Update = &Form::UpdateSpineInitWait;
}
