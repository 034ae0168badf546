#include "features/raid/UtilRaid.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerRaidCorps.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/UtilGame.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeUtil.h"
#include "ui/home/ScreenCover.h"

namespace {
ParamItem* Ticket() {
    const auto* event = NetRaidCache::raidEventList();
    return event ? GameParam::GetItemFromDataIdOrNull(event->chargeItemId) : nullptr;
}
}  // namespace

void UtilRaid::SetBobticketItemIcon(GameUiObject* uiObj, const std::string& layerName, bool useFlag,
                                    const std::string& layerParentName, int32_t itemId) {
    const auto* item = !useFlag ? nullptr : itemId < 0 ? Ticket() : GameParam::GetItemFromDataIdOrNull(itemId);
    if (item)
        LayoutCache::GetIconItem(item->m_Param[ParamItem::PICTURE_ID],
                                 uiObj->GetRawImageEx(layerName, layerParentName));
    uiObj->SetImageDisp(layerName, item, layerParentName);
}
std::string UtilRaid::GetBobticketItemName() {
    const auto* item = Ticket();
    return item ? item->m_Name : std::string();
}

int32_t RaidCorpsData::GetTotalDropUpRate() const {
    const RaidEventList* event = NetRaidCache::raidEventList();
    int32_t rate = 0;
    for (int32_t i = 0; event && i < 5; ++i) {
        const GameCardDataAdapter* card = GetOwnerChara(i);
        if (!card) continue;
        const OwnerChara& chara = *card->POwnerChara();
        // Of the steps that the card's limit breaks reach, the highest counts.
        const RaidCharaList* best = nullptr;
        for (auto& row : event->raidCharaList)
            if (row.mCharaId == chara.GetMasterParam(ParamChara::DATA_ID) && row.transcends <= chara.LimitBreakNum() &&
                (!best || row.transcends > best->transcends))
                best = &row;
        if (best) rate += best->dropUpRate;
        for (int32_t slot = 0; slot < 3; ++slot) {
            const ParamEquip* equip = chara.GetEquipParam(slot);
            if (!equip) continue;
            auto row = std::find_if(event->raidEquipList.begin(), event->raidEquipList.end(),
                                    [&](auto& one) { return one.equipId == equip->GetParam(ParamEquip::DATA_ID); });
            if (row != event->raidEquipList.end()) rate += row->dropUpRate;
        }
    }
    return rate;
}

namespace {
int32_t OfDeck(int32_t corpsNo, int32_t (RaidCorpsData::*figure)() const) {
    auto& corps = GameUser::RaidCorps().m_CorpsList;
    return corpsNo >= 0 && static_cast<size_t>(corpsNo) < corps.size() ? (corps[corpsNo].*figure)() : 0;
}
}  // namespace
int32_t UtilRaid::GetTotalCost(int32_t corpsNo) { return OfDeck(corpsNo, &RaidCorpsData::GetTotalCost); }
int32_t UtilRaid::GetDropUpRate(int32_t corpsNo) { return OfDeck(corpsNo, &RaidCorpsData::GetTotalDropUpRate); }

std::string UtilRaid::GetRewardStr(const RewardList& reward) {
    const auto kind = static_cast<eRewardKind>(reward.kind);
    std::string name, count;
    HomeUtil::SetItemText(kind, reward.value, reward.count, name, count);
    if (kind == eRewardKind::MONEY) count = ComMes(common_Money, {UtilGame::GetMoneyMsg(reward.count, false, true)});
    return name + ComMes(common_ItemNum, {count});
}

void UtilRaid::PlayRaidBgm() {
    auto* sound = GameSound::Instance();
    const auto* event = NetRaidCache::raidEventList();
    if (sound) event && !event->bgmName.empty() ? sound->PlayBgm(event->bgmName) : sound->PlayBgm(eBgm::RAID_TOP);
}
bool UtilRaid::CheckTransitionSign() {
    return SceneHome::IsTransition() || GameManager::IsFadeAll() || HomeFade::IsDispFade() ||
           GameUiLoadingMain::Instance()->IsDispLayout();
}

std::vector<int32_t> UtilRaid::BoostTypes(const RaidEventList& event) {
    MenuQuest2Types::sUserQuestList quest;
    quest.playerExpUpFlg = event.playerExpUpFlg, quest.bondPointUpFlg = event.bondPointUpFlg;
    quest.fundsUpFlg = event.fundsUpFlg, quest.rewardCountUpFlg = event.rewardCountUpFlg;
    quest.rewardRateUpFlg = event.rewardRateUpFlg, quest.costDownFlg = event.costDownFlg;
    return UtilEvent::BoostTypes(quest);
}

std::string UtilRaid::GetRaidEventCostText(int32_t now, int32_t max) {
    const std::string value = ToText(now);
    return (now > max ? "<color=#fff21a>" + value + "</color>" : value) + "/" + ToText(max);
}

void UtilRaid::ShowCost(GameUiObject& ui, int32_t textId, const std::string& gaugeAnimExId) {
    const Stamina& cost = NetRaidCache::Instance()->m_Stamina;
    ui.SetText(textId, GetRaidEventCostText(cost.now, cost.max));
    const float part = cost.max < 1 ? 0 : static_cast<float>(cost.now) / static_cast<float>(cost.max);
    ui.SetSibilingLayerAnimeLabelPer(gaugeAnimExId, "s_00", "e_00", std::clamp(part, 0.0f, 1.0f));
}

void UtilRaid::OpenRecovery(int32_t needed, std::function<void()> used) {
    MenuUseItemStack::sArgument argument;
    argument.UseType = MenuUseItemStack::eUseType::RAID;
    argument.GetNowValue = [] { return NetRaidCache::Instance()->m_Stamina.now; };
    argument.GetMaxValue = [] { return NetRaidCache::Instance()->m_Stamina.max; };
    argument.AfterUseItemAction = std::move(used);
    MenuMan::MenuStackPush(New<MenuUseItemStack>(std::move(argument), needed));
}

Ptr<UiDLTexture> UtilRaid::LoadBackground(GameUiObject& ui, int32_t number) {
    return DiruzorOrizivUtil::LoadBackground(ui, ImageNameExtension::Name(ImageName::Raid::eFormat::Bg, number));
}

namespace {
Task Cover(std::function<void()> then) {
    ScreenCover cover;
    cover.Set(true);
    while (!cover.IsClosed()) co_await NextFrame();
    if (!GameSceneBase::ChkErrorAccess()) then();
}
}  // namespace
void UtilRaid::Covered(std::function<void()> then) { GameManager::Instance()->StartTask(Cover(std::move(then))); }

// --- Bosses

const char* UtilRaid::Boss::GetTextureSliceName(eWakuKind wakuKind, int32_t rarity) {
    static constexpr const char* NAMES[][4] = {
        {"", "img_m_raid_bossset_00", "img_m_raid_bossset_01", "img_m_raid_bossset_02"},
        {"", "btn_m_raid_bosssel_pnl_s_00", "btn_m_raid_bosssel_pnl_s_01", "btn_m_raid_bosssel_pnl_s_02"},
        {"", "img_m_raid_bossset_sortie_00", "img_m_raid_bossset_sortie_01", "img_m_raid_bossset_sortie_02"}};
    return NAMES[wakuKind][std::clamp(rarity, 0, 3)];
}
void UtilRaid::Boss::SetTextureSlice_FindUser(GameUiObject* uiObj, int64_t findUserId) {
    uiObj->SetTextureSlice("img_m_raid_boss_finderbase_00", findUserId == GameUser::m_UserId
                                                                ? "img_m_raid_boss_finderbase_01"
                                                                : "img_m_raid_boss_finderbase_00");
}
void UtilRaid::Boss::SetHp(GameUiObject* uiObj, int32_t textId, const std::string& gaugeAnimExId, int64_t hp_now,
                           int64_t hp_max) {
    uiObj->SetText(textId, ToText(hp_now) + "/" + ToText(hp_max));
    if (gaugeAnimExId.empty()) return;
    const float part = hp_max < 1 ? 0 : static_cast<float>(hp_now) / static_cast<float>(hp_max);
    uiObj->SetSibilingLayerAnimeLabelPer(gaugeAnimExId, "s_00", "e_00", std::clamp(part, 0.0f, 1.0f));
}
void UtilRaid::Boss::SetHp(GameUiObject* uiObj, int32_t textId, const std::string& gaugeAnimExId,
                           const RaidBossList& boss) {
    SetHp(uiObj, textId, gaugeAnimExId, std::max<int64_t>(boss.bossHp - boss.bossDamage, 0), boss.bossHp);
}
void UtilRaid::Boss::SetText_ReliefCount(GameUiObject* uiObj, int32_t textId, int32_t count,
                                         const std::string& imageLayerName) {
    uiObj->SetText(textId, count < 1 ? "" : ComMes(common_RaidTop_ReliefCount, {count}));
    if (!imageLayerName.empty()) uiObj->SetImageDisp(imageLayerName, count >= 1);
}
