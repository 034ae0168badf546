#include "data/player/GameUser.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/CardPool.h"
#include "data/player/CharacterUtils.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerItem.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "framework/util/OfPlayer.h"

#define FIELD(Type, Field, Name, First) Type GameUser::Field = First;
GAME_USER_FIELDS(FIELD)
GAME_USER_KEPT_FIELDS(FIELD)
#undef FIELD

std::vector<OwnerChara> GameUser::m_OwnerChara = MakePool<OwnerChara>(OWNER_CHARA_MAX);
std::vector<GameCardDataAdapter> GameUser::m_OwnerCardData = MakeCards(m_OwnerChara);
std::vector<OwnerItem> GameUser::m_OwnerItem = MakePool<OwnerItem>(OWNER_ITEM_MAX);
std::vector<OwnerAbility> GameUser::m_OwnerAbility = MakePool<OwnerAbility>(OWNER_ABILITY_MAX);
std::vector<OwnerEquip> GameUser::m_OwnerEquip = MakePool<OwnerEquip>(OWNER_EQUIP_MAX);
SharedList<std::shared_ptr<GameUser::sFollowList>> GameUser::m_FollowList =
    std::make_shared<std::vector<std::shared_ptr<sFollowList>>>();
SharedList<sWorkHostessList> GameUser::m_WorkHostessList;
SharedList<EventCharaList> GameUser::m_EventCharaList;
SharedList<EventEquipList> GameUser::m_EventEquipList;
SharedList<sItemDtlList> GameUser::m_itemDtlList = std::make_shared<std::vector<sItemDtlList>>();
std::shared_ptr<VipList> GameUser::_vipList;
std::vector<GameUser::StampInfo> GameUser::m_StampInfoList;
std::vector<int64_t> GameUser::m_FavoriteCharaList;
bool GameUser::m_InfoEndCheck = false;

#define HELD(Type, Name)     \
    Type& GameUser::Name() { \
        static Type held;    \
        return held;         \
    }
HELD(OwnerTown, Town)
HELD(OwnerCorps, Corps)
HELD(OwnerCorps, ArenaCorps)
HELD(OwnerGvGCorps, GvGCorps)
HELD(OwnerRaidCorps, RaidCorps)
HELD(OwnerTowerCorps, TowerCorps)
HELD(GameOwnerPvpCorps, PvpCorps)
#undef HELD

namespace {
CardPool& Cards() {
    static CardPool pool(GameUser::m_OwnerChara, GameUser::m_OwnerCardData);
    return pool;
}

template <class T>
T* At(std::vector<T>& pool, int32_t index) {
    return index >= 0 && index < static_cast<int32_t>(pool.size()) ? &pool[index] : nullptr;
}
template <class T, class F>
T* Find(std::vector<T>& pool, F matches) {
    auto found = std::find_if(pool.begin(), pool.end(), matches);
    return found == pool.end() ? nullptr : &*found;
}
template <class T>
T* OrFirst(std::vector<T>& pool, T* record) {
    return record ? record : &pool.front();
}
template <class T>
void Empty(SharedList<T>& list) {
    if (list) list->clear();
}
}  // namespace

static const PlayerHook s_Forget([](PlayerHook&) {
    GameUser::Clear();
    GameUser::m_StampInfoList.clear();
    GameUser::m_FavoriteCharaList.clear();
});

void GameUser::Clear() {
    Cards().ClearAll();
    for (auto& item : m_OwnerItem) item.SetClear();
    for (auto& ability : m_OwnerAbility) ability.SetClear();
    for (auto& equip : m_OwnerEquip) equip.SetClear();
    Town().SetClear();
    Corps().SetClear();
    ArenaCorps().SetClear();
    GvGCorps().SetClear();
    RaidCorps().SetClear();
    PvpCorps().SetClear();
    TowerCorps().SetClear();
#define FIELD(Type, Field, Name, First) Field = First;
    GAME_USER_FIELDS(FIELD)
#undef FIELD
    Empty(m_FollowList);
    Empty(m_WorkHostessList);
    Empty(m_EventCharaList);
    Empty(m_EventEquipList);
    Empty(m_itemDtlList);
    _vipList = nullptr;
}

// ---- Look-ups

GameCardDataAdapter* GameUser::GetOwnerCharaOrNull(int32_t list_id) { return Cards().AtOrNull(list_id); }
GameCardDataAdapter* GameUser::GetOwnerChara(int32_t list_id) { return Cards().OrFirst(GetOwnerCharaOrNull(list_id)); }
GameCardDataAdapter* GameUser::GetOwnerCharaFromDbIdOrNull(int64_t id) { return Cards().FromDbId(id); }
GameCardDataAdapter* GameUser::GetOwnerCharaFromDbId(int64_t id) {
    return Cards().OrFirst(GetOwnerCharaFromDbIdOrNull(id));
}

OwnerItem* GameUser::GetOwnerItemOrNull(int32_t list_id) { return At(m_OwnerItem, list_id); }
OwnerItem* GameUser::GetOwnerItem(int32_t list_id) { return OrFirst(m_OwnerItem, GetOwnerItemOrNull(list_id)); }
OwnerItem* GameUser::GetOwnerItemFromDbIdOrNull(int32_t id) {
    return id < 0 ? nullptr : Find(m_OwnerItem, [&](auto& item) { return item.m_Param[OwnerItem::DATA_ID] == id; });
}
OwnerItem* GameUser::GetOwnerItemFromDbId(int32_t id) { return OrFirst(m_OwnerItem, GetOwnerItemFromDbIdOrNull(id)); }

OwnerAbility* GameUser::GetOwnerAbilityOrNull(int32_t list_id) { return At(m_OwnerAbility, list_id); }
OwnerAbility* GameUser::GetOwnerAbility(int32_t list_id) {
    return OrFirst(m_OwnerAbility, GetOwnerAbilityOrNull(list_id));
}
OwnerAbility* GameUser::GetOwnerAbilityFormDataIdOrNull(int32_t id) {
    return id < 0 ? nullptr : Find(m_OwnerAbility, [&](auto& one) { return one.m_Param[OwnerAbility::DATA_ID] == id; });
}
OwnerAbility* GameUser::GetOwnerAbilityFormDataId(int32_t id) {
    return OrFirst(m_OwnerAbility, GetOwnerAbilityFormDataIdOrNull(id));
}

OwnerEquip* GameUser::GetOwnerEquipOrNull(int32_t list_id) { return At(m_OwnerEquip, list_id); }
OwnerEquip* GameUser::GetOwnerEquip(int32_t list_id) { return OrFirst(m_OwnerEquip, GetOwnerEquipOrNull(list_id)); }
OwnerEquip* GameUser::GetOwnerEquipFromDataIdOrNull(int64_t id) {
    return id < 1 ? nullptr : Find(m_OwnerEquip, [&](auto& equip) { return equip.m_userEquipId == id; });
}
OwnerEquip* GameUser::GetOwnerEquipFromDataId(int64_t id) {
    return OrFirst(m_OwnerEquip, GetOwnerEquipFromDataIdOrNull(id));
}

// ---- Replies

namespace {
template <class T, class R>
void Fill(std::vector<T>& pool, const ReplyList<R>& list, const char* what) {
    if (!list.IsPresent()) return;
    for (auto& slot : pool) slot.SetClear();
    if (list.size() > pool.size())
        LogWarning("a reply has " + std::to_string(list.size()) + " " + what + ", " + std::to_string(pool.size()) +
                   " are kept");
    for (size_t i = 0; i < std::min(list.size(), pool.size()); ++i) pool[i].SetParamAccess(list[i]);
}
}  // namespace

void GameUser::SetParamCharaAccess(const ReplyList<UserCharaList>& list) { Cards().Fill(list); }
void GameUser::SetItemParamAccess(const ReplyList<UserItemList>& list) { Fill(m_OwnerItem, list, "items"); }
void GameUser::SetEquipParamAccess(const ReplyList<UserEquipList>& list) {
    Fill(m_OwnerEquip, list, "pieces of equipment");
}

void GameUser::SetCommonParamAccess(const std::vector<CommonList>& list) {
    if (list.empty()) return;
    const CommonList& common = list.front();
    m_Money = common.funds;
    m_Toku = common.virtues;
    m_FreeStone = common.magicStoneFree;
    m_PayStone = common.magicStoneCharge;
    m_Stamina = common.questPoint;
    m_MaxStamina = common.questPointMax;
    m_StaminaRecoverTime = common.questPointUpdDt;
    m_UserLevel = common.playerLevel;
    m_UserExp = common.playerExpPoint;
    m_UserName = common.userName;
    m_MaxBP = common.bpMax;
    m_GuildId = common.guildId;
    m_GuildName = common.guildName;
    m_GuildPost = common.guilPostType;
    m_DaimonId = common.emblemId;
    ShowDaimon();
    if (DateTimeExtension::isDefaultValue(common.questPointUpdDt)) return;
    // The next point comes at that time, each further one needs the full while.
    const int64_t seconds = int64_t{GameDefine::QuestPointRecoverySec()} * (int64_t{m_MaxStamina} - m_Stamina - 1);
    m_StaminaFullTime = common.questPointUpdDt.AddSeconds(static_cast<double>(seconds));
}

void GameUser::SetProfileParamAccess(const std::vector<ProfileList>& list) {
    if (list.empty()) return;
    const ProfileList& profile = list.front();
    m_UnitCapacity = profile.maxCharacterCount;
    m_EquipCapacity = profile.maxEquipCount;
    m_Profile = profile.profile;
    m_OpenId = profile.openId;
    m_UserAvaterId = profile.avatarUserCharacterId;
    m_UserReserveId = profile.reserveUserCharacterId;
}

void GameUser::SetVipList(const ::VipList* vipList) {
    if (!vipList)
        _vipList = nullptr;
    else if (!_vipList)
        _vipList = std::make_shared<::VipList>(*vipList);
    else if (_vipList.get() != vipList)
        *_vipList = *vipList;
}

void GameUser::SetFollowListAccess(const ReplyList<UserDataList>& list) {
    if (!list.IsPresent() || !m_FollowList) return;
    m_FollowList->clear();
    for (auto& user : list) {
        auto follow = std::make_shared<sFollowList>();
        follow->Set(user);
        follow->eachOtherFlag = static_cast<int16_t>(user.eachOtherFlag);
        m_FollowList->push_back(std::move(follow));
    }
}

void GameUser::SetItemDtlLit(SharedList<sItemDtlList> list) {
    if (list == m_itemDtlList) return;
    Empty(m_itemDtlList);
    if (list) m_itemDtlList = std::move(list);
}

void GameUser::SetKizunaParamFromOwnerChara() {
    for (auto& chara : m_OwnerChara) {
        if (chara.DataID() <= 0 || !chara.GetMasterParam()) continue;
        if (ParamPerson* person = chara.GetMasterParam()->GetPerson(false))
            person->SetKizunaPointOverwrite(chara.KizunaLevel(), chara.KizunaPoint(), true);
    }
}

void GameUser::AddSelectArenaCorpsNumber(int32_t inAdd) {
    m_SelectArenaCorpsNo += inAdd;
    if (m_SelectArenaCorpsNo < 0)
        m_SelectArenaCorpsNo = 4;
    else if (m_SelectArenaCorpsNo > 4)
        m_SelectArenaCorpsNo = 0;
}

// ---- Questions

int32_t GameUser::AllStone() { return std::max(m_FreeStone, 0) + std::max(m_PayStone, 0); }

int32_t GameUser::GetOwnerItemNumFromDbId(int32_t dbid) {
    if (dbid == eItemKind::MAG_STONE) return m_FreeStone + m_PayStone;
    const OwnerItem* item = GetOwnerItemFromDbIdOrNull(dbid);
    return item ? item->GetParam(OwnerItem::ITEM_NUM) : 0;
}
std::string GameUser::GetHaveNumText(int32_t dbid) {
    const OwnerItem* item = GetOwnerItemFromDbIdOrNull(dbid);
    return item ? item->GetHaveNumText() : "0";
}
int32_t GameUser::GetOwnerItemNumFromItemKind(int32_t kind) {
    int32_t count = 0;  // an emptied slot still has its old one
    for (auto& item : m_OwnerItem)
        if (item.GetParam(OwnerItem::DATA_ID) != -1 && item.GetMasterParam()->GetParam(ParamItem::TYPE) == kind)
            count += item.GetParam(OwnerItem::ITEM_NUM);
    return count;
}
int32_t GameUser::GetStaminaRecoverItemID() {
    const OwnerItem* best = nullptr;
    auto efficacy = [](const OwnerItem& item) { return item.GetMasterParam()->GetParam(ParamItem::EFFICACY1); };
    for (auto& item : m_OwnerItem)
        if (item.GetParam(OwnerItem::DATA_ID) != -1 &&
            item.GetMasterParam()->GetParam(ParamItem::TYPE) == eItemKind::QUEST_POINT &&
            (!best || efficacy(item) > efficacy(*best)))
            best = &item;
    return best ? best->GetParam(OwnerItem::DATA_ID) : -1;
}

int32_t GameUser::GetHaveCharaNum() { return Cards().HaveNum(); }
int32_t GameUser::GetHaveEquipNum() {
    return static_cast<int32_t>(std::count_if(m_OwnerEquip.begin(), m_OwnerEquip.end(),
                                              [](auto& equip) { return equip.GetParam(OwnerEquip::DATA_ID) > 0; }));
}
int32_t GameUser::GetOwnerCharaNumFromDbId(int32_t DbId) {
    return static_cast<int32_t>(GetSameCharaOwnerCharaIdListFromId(DbId).size());
}
int32_t GameUser::GetOwnerEquipNumFromDataId(int32_t data_id) {
    if (data_id < 0) return 0;
    return static_cast<int32_t>(std::count_if(m_OwnerEquip.begin(), m_OwnerEquip.end(), [&](auto& equip) {
        return equip.GetParam(OwnerEquip::DATA_ID) == data_id && equip.m_userEquipId != -1;
    }));
}
std::vector<GameCardDataAdapter*> GameUser::GetOwnerCharaAll() { return Cards().All(); }
std::vector<int64_t> GameUser::GetSameCharaOwnerCharaDbIdListFromDbId(int64_t dbid) {
    if (dbid < 0) return {};
    return Cards().SameChara(GetOwnerCharaFromDbId(dbid)->POwnerChara()->GetMasterParam(ParamChara::DATA_ID), dbid);
}
std::vector<int64_t> GameUser::GetSameCharaOwnerCharaIdListFromId(int32_t charaId) {
    return charaId < 0 ? std::vector<int64_t>() : Cards().SameChara(charaId, -1);
}

bool GameUser::IsInCorpUnit(int64_t dbid) {
    const CorpsCheck* holders[] = {&Corps(), &ArenaCorps(), &RaidCorps(), &GvGCorps(),
                                   &Town(),  &PvpCorps(),   &TowerCorps()};
    return std::any_of(std::begin(holders), std::end(holders),
                       [&](auto* holder) { return holder->CheckCharacterCoop(dbid); });
}
bool GameUser::EnableLearn(int64_t dbid) {
    const GameCardDataAdapter* card = GetOwnerCharaFromDbIdOrNull(dbid);
    return card && !IsInCorpUnit(dbid) && dbid != m_UserReserveId && dbid != m_UserAvaterId &&
           !CharacterUtils::IsSetSupportDeck(dbid) && !CharacterUtils::IsHaveSupportChara(dbid) &&
           std::find(m_FavoriteCharaList.begin(), m_FavoriteCharaList.end(), dbid) == m_FavoriteCharaList.end() &&
           card->POwnerChara()->FavoriteFlag() != 1;
}
bool GameUser::IsEnableSellUnit(int64_t dbid) {
    const GameCardDataAdapter* card = GetOwnerCharaFromDbIdOrNull(dbid);
    return card && card->POwnerChara()->GetMasterParam(ParamChara::PLICE) != 0 && EnableLearn(dbid);
}
bool GameUser::IsEnableSellEquip(int64_t EquipDbid) {
    const OwnerEquip* equip = GetOwnerEquipFromDataIdOrNull(EquipDbid);
    if (!equip) return false;
    const ParamEquip* master = equip->GetMasterParam();
    const int32_t rarity = master->GetParam(ParamEquip::RARITY);
    const bool hasPrice = GameParam::GetEquipSaleDataListNoFromLevel(rarity, 0) >= 0 ||
                          GameParam::GetEquipSaleDataListNoFromLevel(rarity, 1) >= 0;
    return hasPrice && master->GetParam(ParamEquip::SELL_DISABLE) <= 0 && equip->m_UserCharacterId <= 0 &&
           equip->GetParam(OwnerEquip::FAVORITE) != 1;
}

bool GameUser::ChkEventCharaId(int32_t chara_id) {
    return m_EventCharaList && std::any_of(m_EventCharaList->begin(), m_EventCharaList->end(),
                                           [&](auto& chara) { return chara.mCharaId == chara_id; });
}
bool GameUser::IsUserFollow(int64_t userId) {
    return m_FollowList && std::any_of(m_FollowList->begin(), m_FollowList->end(),
                                       [&](auto& follow) { return follow && follow->userId == userId; });
}
bool GameUser::IsNeedUpdateLastCharacterData() {
    return std::any_of(m_OwnerChara.begin(), m_OwnerChara.end(),
                       [](auto& chara) { return chara.AcquisitionDt() > m_LastCharacterData; });
}
sItemDtlList* GameUser::GetItemDtlLit(int32_t itemid) {
    sItemDtlList* last = nullptr;
    if (m_itemDtlList)
        for (auto& detail : *m_itemDtlList)
            if (detail.itemId == itemid) last = &detail;
    return last;
}
