#include "features/raid/RaidLogs.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/raid/NetRaidComs.h"
#include "features/raid/RaidResultMenu.h"
#include "features/raid/UtilRaid.h"
#include "ui/Ask.h"
#include "ui/UiScrollList.h"
#include "ui/home/LatePicture.h"

using Btn = eUiBtnType_;
using Blow = NetRaidGetRaidBattleLog::sBattleLogList;
using Fight = NetRaidGetRaidCombatLog::sCombatLogList;

// --- The blows against a boss

namespace {
class BlowCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_raid/sub_m_raid_log_panel_layout_root");
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const Blow& blow = NetRaidCache::Instance()->m_battleLogList[*item.Get<int32_t>()];
        m_UserId = blow.userId;
        auto& row = *m_UiObject;
        const DateTime at = blow.exeDt;
        const auto two = [](int32_t number) { return ToTextPadded(number, 2); };
        row.SetActive(true);
        row.SetText(0, blow.playerName);
        row.SetText(1, ComMes(common_RaidBattleLog_BattleDate, {two(at.Month()), two(at.Day())}));
        row.SetText(2, two(at.Hour()) + ":" + two(at.Minute()));
        row.SetText(3, ComMes(common_RaidBattleLog_Damage, {blow.damage}));
        row.SetTextureSlice("img_m_raid_log_bg_00",
                            blow.userId == GameUser::m_UserId ? "img_m_raid_log_bg_00" : "img_m_raid_log_bg_01");
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(blow.mCharaId))
            LayoutCache::GetIconChara(chara->GetSpineNo(), row.GetRawImageEx("res_card_i"));
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent onClick) override {
        m_UiObject->AfterClick(Late(this, [this, onClick] { onClick(m_UserId); }));
    }

private:
    int64_t m_UserId = 0;
};
// The fewest cells that fill the window, and one more.
int32_t Cells(size_t items) { return static_cast<int32_t>(std::min<size_t>(items, 8)); }
}  // namespace

void RaidBattleLogForm::Fill() {
    const auto& blows = NetRaidCache::Instance()->m_battleLogList;
    auto& window = Window();
    window.SetText(0, blows.empty() ? ComMes(common_RaidBattleLog_NoLog) : "");
    window.SetText(1, ComMes(common_RaidBattleLogTitle));
    window.SetBtnText(Btn::Btn00, UiMes(ui_DialogOk));
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<BlowCell>(Cells(blows.size()), 1, 0, 0, 0, 0);
}
void RaidBattleLogForm::FillList() {
    m_List->SetOnClickEevnt([](const ScrollValue& userId) { OpenProfileOf(*userId.Get<int64_t>()); });
    m_List->SetItemList(
        static_cast<int32_t>(NetRaidCache::Instance()->m_battleLogList.size()),
        [](int32_t i) -> ScrollValue { return i; }, true);
}
void RaidBattleLogForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn00) Close();
}

// --- The player's fights

namespace {
class FightCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_raid/sub_m_raid_boss_select_s_layout_root");
        m_Picture = New<LatePicture>();
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        m_Index = *item.Get<int32_t>();
        const Fight& fight = NetRaidCache::Instance()->m_combatLogList[m_Index];
        auto& row = *m_UiObject;
        const bool beaten = !DateTimeExtension::isDefaultValue(fight.beatDt);
        row.SetActive(true);
        row.SetText(0, (beaten ? fight.beatDt : fight.entryDt).ToText("M/d H:mm"));
        row.SetText(1, fight.findUserName);
        row.SetText(4, "Lv.");
        row.SetText(5, fight.bossLevel);
        UtilRaid::Boss::SetTextureSlice_FindUser(&row, fight.findUserId);
        UtilRaid::Boss::SetHp(&row, 2, "sw_anim_m_raid_bar3_gauge_bar",
                              std::max<int64_t>(fight.bossHp - fight.bossDamage, 0), fight.bossHp);
        UtilRaid::SetBobticketItemIcon(&row, "res_item_0000", fight.findType != 0);
        row.SetTextureSlice("img_txt_m_raid_record_00",
                            beaten ? "img_txt_m_raid_record_00" : "img_txt_m_raid_record_01");
        row.SetBtnText(Btn::Btn00, UiMes(ui_RaidBattleLog_Detail));
        m_Picture->Show(&row, "res_mtrl_raid_boss_s_0000",
                        ImageNameExtension::Name(ImageName::Raid::eFormat::BossSmall, fight.backImageId));
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent onClick) override {
        m_UiObject->AfterClick(Late(this, [this, onClick] { onClick(m_Index); }));
    }

private:
    int32_t m_Index = 0;
    Ptr<LatePicture> m_Picture;
};
}  // namespace

void RaidBattleHistoryForm::Fill() {
    const auto& fights = NetRaidCache::Instance()->m_combatLogList;
    Window().SetText(0, ComMes(common_RaidBattleHistoryTitle));
    if (fights.empty()) return;
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<FightCell>(Cells(fights.size()), 1, 0, 0, 0, 0);
}
void RaidBattleHistoryForm::FillList() {
    if (!m_List)
        return Ask({.text = ComMes(common_RaidBattleHistoryNoHistory), .buttons = eAsk::OK}, this, [this] { Close(); });
    m_List->SetOnClickEevnt(Late(this, [this](const ScrollValue& item) {
        const Fight& fight = NetRaidCache::Instance()->m_combatLogList[*item.Get<int32_t>()];
        OpenResult({fight.userRaidDtlId, fight.findUserId});
    }));
    m_List->SetItemList(
        static_cast<int32_t>(NetRaidCache::Instance()->m_combatLogList.size()),
        [](int32_t i) -> ScrollValue { return i; }, true);
}
void RaidBattleHistoryForm::OpenResult(NetRaid::BossId boss) {
    AskRaid<NetRaidGetRaidResultList>({boss.userRaidDtlId, boss.findUserId}, this, &RaidBattleHistoryForm::ShowResult);
}
void RaidBattleHistoryForm::ShowResult(bool success) {
    if (success && NetRaidCache::Instance()->raidResultList())
        UtilRaid::Covered(Late(this, [] { MenuMan::MenuStackPush(New<RaidResultMenuStack>()); }));
}
