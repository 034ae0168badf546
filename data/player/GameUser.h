/*
 * Holds the player's state in static members, so the whole program shares one copy. Two macro
 * tables list the single values, and the class body turns each row into a field, a getter and a
 * setter. Server replies come in through the Set...Access methods, which fill the pools of
 * characters, items and equipment; other code then reads through the look-ups and questions
 * further down. Many getters hand out a reference to the stored object itself, so a write through
 * them changes what everyone else sees.
 */
#pragma once
#include "data/player/ChatLayoutResTypes.h"
#include "data/player/MenuBaseFriendListTypes.h"
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"
#include "engine/base/ReplyList.h"

// Forward declarations are enough because the header just names these types in pointers,
// references and static member declarations. A source file that touches an element, resizes a pool
// or calls a method of one has to include that type's own header.
class GameCardDataAdapter;
class GameOwnerPvpCorps;
class OwnerAbility;
class OwnerChara;
class OwnerCorps;
class OwnerEquip;
class OwnerGvGCorps;
class OwnerItem;
class OwnerRaidCorps;
class OwnerTowerCorps;
class OwnerTown;
struct CommonList;
struct EventCharaList;
struct EventEquipList;
struct ProfileList;
struct UserCharaList;
struct UserDataList;
struct UserEquipList;
struct UserItemList;
struct VipList;
struct sItemDtlList;
struct sWorkHostessList;

// A list that several holders share; null until someone gives one.
template <class T>
using SharedList = std::shared_ptr<std::vector<T>>;

// The single values of the player: FIELD(type, field, property, first value). Clear sets these back to the first value
// ...
#define GAME_USER_FIELDS(FIELD)                                               \
    FIELD(int64_t, m_UserId, UserId, -1)                                      \
    FIELD(std::string, m_OpenId, OpenId, "")                                  \
    FIELD(std::string, m_CustomerCode, CustomerCode, "")                      \
    FIELD(std::string, m_CustomerPassward, CustomerPassward, "")              \
    FIELD(int32_t, m_UserLevel, UserLevel, -1)                                \
    FIELD(int32_t, m_UserExp, UserExp, -1)                                    \
    FIELD(std::string, m_UserName, UserName, "")                              \
    FIELD(std::string, m_Profile, Profile, "")                                \
    FIELD(int64_t, m_UserAvaterId, UserCharaId, -1)                           \
    FIELD(int64_t, m_UserReserveId, UserHelperId, -1)                         \
    FIELD(int32_t, m_Stamina, Stamina, -1)                                    \
    FIELD(int32_t, m_MaxStamina, MaxStamina, -1)                              \
    FIELD(DateTime, m_StaminaRecoverTime, StaminaRecoverTime, DateTime())     \
    FIELD(DateTime, m_StaminaFullTime, StaminaFullTime, DateTime())           \
    FIELD(int32_t, m_MaxBP, MaxBP, -1)                                        \
    FIELD(int32_t, m_DaimonId, DaimonId, -1)                                  \
    FIELD(std::string, m_GuildName, GuildName, "")                            \
    FIELD(int64_t, m_Money, Money, -1)                                        \
    FIELD(int32_t, m_Toku, Toku, -1)                                          \
    FIELD(int32_t, m_FreeStone, FreeStone, -1)                                \
    FIELD(int32_t, m_PayStone, PayStone, -1)                                  \
    FIELD(int32_t, m_GuildPost, GuildPost, -1)                                \
    FIELD(bool, m_ArenaFlag, ArenaFlag, false)                                \
    FIELD(bool, m_DispatchFlag, DispatchFlag, false)                          \
    FIELD(bool, m_GuildFlag, GuildFlag, false)                                \
    FIELD(bool, m_SubQuestFlg, SubQuestFlg, false)                            \
    FIELD(bool, m_SalonFlag, SalonFlag, false)                                \
    FIELD(bool, m_LegionFlag, LegionFlag, false)                              \
    FIELD(bool, m_StrengBoostFlag, StrengBoostFlag, false)                    \
    FIELD(bool, m_QuestBoostFlag, QuestBoostFlag, false)                      \
    FIELD(bool, m_AreaBoostFlag, AreaBoostFlag, false)                        \
    FIELD(bool, m_GvGBoostFlag, GvGBoostFlag, false)                          \
    FIELD(DateTime, m_LastCharacterData, LastCharacterData, DateTime())       \
    FIELD(bool, m_EquipUnlockFlag, EquipUnlockFlag, false)                    \
    FIELD(bool, m_GvGBattleFlg, GvGBattleFlg, false)                          \
    FIELD(float, m_SkillEventCorrection, SkillEventCorrection, -1.0f)         \
    FIELD(int32_t, m_UnitCapacity, UnitCapacity, -1)                          \
    FIELD(int32_t, m_EquipCapacity, EquipCapacity, -1)                        \
    FIELD(int32_t, m_AreaIndex, AreaIndex, 1)                                 \
    FIELD(int32_t, m_SelectCorpsNo, SelectCorpsNo, 0)                         \
    FIELD(int32_t, m_SelectArenaCorpsNo, SelectArenaCorpsNo, 0)               \
    FIELD(int32_t, m_SelectGvGCorpsNo, SelectGvGCorpsNo, 0)                   \
    FIELD(int32_t, m_GvGAIBattleCorpsNo, GvGAIBattleCorpsNo, -1)              \
    FIELD(int32_t, m_SelectRaidCorpsNo, SelectRaidCorpsNo, 0)                 \
    FIELD(int32_t, m_SelectTowerCorpsNo, SelectTowerCorpsNo, 0)               \
    FIELD(int32_t, m_SelectPvpRaidCorpsNo, SelectPvpRaidCorpsNo, 0)           \
    FIELD(int32_t, m_SelectPvpInterCeptCorpsNo, SelectPvpInterCeptCorpsNo, 0) \
    FIELD(int16_t, m_ApplyGuildScoutFlg, ScoutFlag, 0)                        \
    FIELD(int32_t, m_LegionId, LegionId, 0)                                   \
    FIELD(bool, m_LegionFeverFlag, LegionFeverFlag, false)                    \
    FIELD(bool, m_MonthPassportFlag, MonthlyPassportFlag, false)              \
    FIELD(bool, m_PvPOpen, PvPOpenFlag, false)                                \
    FIELD(int32_t, m_PvPOpenStatus, PvPOpenStatus, 0)
// ... and keeps these.
#define GAME_USER_KEPT_FIELDS(FIELD)                                                      \
    FIELD(int64_t, m_LastSeqId, LastSeqId, 0)                                             \
    FIELD(std::string, m_LoginId, LoginId, "")                                            \
    FIELD(int64_t, m_GuildId, GuildId, -1)                                                \
    FIELD(bool, m_EventBoostFlag, EventBoostFlag, false)                                  \
    FIELD(bool, m_AdvanceEventBoostFlag, AdvanceEventBoostFlag, false)                    \
    FIELD(bool, m_ReviewTargetUserFlg, AppReviewTargetFlg, false)                         \
    FIELD(bool, m_ReviewStackingFlg, AppReviewStackingFlg, false)                         \
    FIELD(int32_t, m_GvGEventBackWaterFormationValue, GvGEventBackWaterFormationValue, 0) \
    FIELD(bool, m_TowerNormalTutorialFlg, TowerNormalTutorialFlg, false)                  \
    FIELD(int32_t, m_ShrineVisitFlg, ShrineVisitFlg, 1)                                   \
    FIELD(int32_t, m_ShrineOfferingFlg, ShrineOfferingFlg, 1)                             \
    FIELD(int32_t, m_ShrineBoostFlg, ShrineBoostFlg, 0)                                   \
    FIELD(int32_t, m_TaskKind, TaskKind, 2)                                               \
    FIELD(bool, m_VipEffectTypeCharacterChargeExpired, IsVipEffectTypeCharacterChargeExpired, false)

// The client's copy of the player's state on the game server. Look-ups:
//   GetOwnerX(list_id)          that slot, filled or not; outside the pool slot 0
//   GetOwnerXFromDbId(id)       by the server's 64-bit id, or else slot 0
//   ...OrNull                   the same, or null
class GameUser {
public:
    static constexpr int32_t OWNER_CHARA_MAX = 2048, OWNER_ITEM_MAX = 512, OWNER_ABILITY_MAX = 128,
                             OWNER_EQUIP_MAX = 2048;
    using sFollowList = MenuBaseFriendListTypes::sFollowList;
    using StampInfo = ChatLayoutResTypes::StampInfo;

// The row FIELD(int32_t, m_Stamina, Stamina, -1) makes the static m_Stamina, the getter Stamina()
// and the setter SetStamina(value). The getter returns a non-const reference, so Stamina() = 5
// writes as well. The setter moves its argument in, which saves strings a second copy. First goes
// unused here: a static member declared this way needs a definition in one source file, and that
// is where a first value can be given.
#define FIELD(Type, Field, Name, First)   \
    static Type Field;                    \
    static Type& Name() { return Field; } \
    static void Set##Name(Type value) { Field = std::move(value); }
    // Field and property names can differ within a row, so look in the tables when a search fails:
    // m_UserAvaterId is read with UserCharaId(), m_UserReserveId with UserHelperId(). Many numbers
    // begin at -1, which keeps unset apart from a true 0, as with Money(). A type written with a
    // bare comma, such as a map of two types, can't be a row, since the preprocessor would split
    // it into two arguments.
    GAME_USER_FIELDS(FIELD)
    GAME_USER_KEPT_FIELDS(FIELD)
#undef FIELD

    static std::vector<OwnerChara> m_OwnerChara;
    // Index i has to mean the same character in both vectors, as the character look-ups return the
    // view and not the OwnerChara itself. Whatever changes the length or order of one must do the
    // same to the other.
    static std::vector<GameCardDataAdapter> m_OwnerCardData;  // view i wraps character i
    // These pools hold their objects by value. A pointer to a slot isn't owned by whoever gets it
    // and dies when the vector reallocates; since replies refill the slots, it may also come to
    // show another item.
    static std::vector<OwnerItem> m_OwnerItem;
    static std::vector<OwnerAbility> m_OwnerAbility;
    static std::vector<OwnerEquip> m_OwnerEquip;
    static OwnerTown& Town();
    static OwnerCorps& Corps();
    static OwnerCorps& ArenaCorps();
    static OwnerGvGCorps& GvGCorps();
    static OwnerRaidCorps& RaidCorps();
    static OwnerTowerCorps& TowerCorps();
    static GameOwnerPvpCorps& PvpCorps();

    // Both levels can be null: the list itself until it is set, and an entry too, since entries
    // are shared pointers as well. Sharing the entries lets another list hold the same player
    // without a copy.
    static SharedList<std::shared_ptr<sFollowList>> m_FollowList;
    static SharedList<sWorkHostessList> m_WorkHostessList;
    static SharedList<EventCharaList> m_EventCharaList;
    static SharedList<EventEquipList> m_EventEquipList;
    static SharedList<sItemDtlList> m_itemDtlList;
    // The leading :: is needed because the method VipList() below hides the struct of the same
    // name inside the class.
    static std::shared_ptr<::VipList> _vipList;
    // Held by value, unlike the shared lists above, so before anything arrives these are empty and
    // can be looped over without a null check.
    static std::vector<StampInfo> m_StampInfoList;
    static std::vector<int64_t> m_FavoriteCharaList;
    static const SharedList<std::shared_ptr<sFollowList>>& GetFollowList() { return m_FollowList; }
    // Returns the shared pointer itself, so assigning to the result replaces the list for later
    // readers. Check it for null before use.
    static SharedList<sWorkHostessList>& WorkHostessList() { return m_WorkHostessList; }
    static void SetWorkHostessList(SharedList<sWorkHostessList> list) { m_WorkHostessList = std::move(list); }
    static SharedList<EventCharaList>& UserEventCharaList() { return m_EventCharaList; }
    static void SetUserEventCharaList(SharedList<EventCharaList> list) { m_EventCharaList = std::move(list); }
    static SharedList<EventEquipList>& UserEventEquipList() { return m_EventEquipList; }
    // Null while _vipList is empty. The raw pointer keeps nothing alive, so it must not be held
    // across a call that may replace the list.
    static ::VipList* VipList() { return _vipList.get(); }
    static std::vector<StampInfo>& StampInfoList() { return m_StampInfoList; }
    static std::vector<int64_t>& FavoriteCharaList() { return m_FavoriteCharaList; }
    static bool m_InfoEndCheck;
    static bool GetEndInfoCheckFlg() { return m_InfoEndCheck; }
    // Can raise the flag but not lower it. The flag isn't a row of the field tables, so it has no
    // generated setter either.
    static void SetEndInfoCheckFlg() { m_InfoEndCheck = true; }

    static void InitAll() {}
    static void Clear();

    // Look-ups
    static GameCardDataAdapter* GetOwnerChara(int32_t list_id);
    // Use the OrNull form when a wrong index must be noticed. The plain form falls back to slot 0,
    // so its result looks valid and a write through it would change the wrong character.
    static GameCardDataAdapter* GetOwnerCharaOrNull(int32_t list_id);
    static GameCardDataAdapter* GetOwnerCharaFromDbId(int64_t id);
    static GameCardDataAdapter* GetOwnerCharaFromDbIdOrNull(int64_t id);
    static OwnerItem* GetOwnerItem(int32_t list_id);
    static OwnerItem* GetOwnerItemOrNull(int32_t list_id);
    static OwnerItem* GetOwnerItemFromDbId(int32_t id);        // by the item's master id
    static OwnerItem* GetOwnerItemFromDbIdOrNull(int32_t id);  // by the item's master id
    static OwnerAbility* GetOwnerAbility(int32_t list_id);
    static OwnerAbility* GetOwnerAbilityOrNull(int32_t list_id);
    static OwnerAbility* GetOwnerAbilityFormDataId(int32_t id);
    static OwnerAbility* GetOwnerAbilityFormDataIdOrNull(int32_t id);
    static OwnerEquip* GetOwnerEquip(int32_t list_id);
    static OwnerEquip* GetOwnerEquipOrNull(int32_t list_id);
    static OwnerEquip* GetOwnerEquipFromDataId(int64_t id);        // by the server's id of the piece
    // OwnerChara finds its worn pieces through this form at each use and reads null as an empty
    // slot, so the result for an unknown id must stay null. Slot 0 instead would give a bare
    // character the stats of an unrelated piece.
    static OwnerEquip* GetOwnerEquipFromDataIdOrNull(int64_t id);  // by the server's id of the piece

    // Replies: a list that the reply lacks changes nothing, one that it has replaces all that there was.
    static void SetParamCharaAccess(const ReplyList<UserCharaList>& list);
    static void SetItemParamAccess(const ReplyList<UserItemList>& list);
    static void SetEquipParamAccess(const ReplyList<UserEquipList>& list);
    // A plain vector can't tell a list that was missing from one that was sent empty, as ReplyList
    // can with IsPresent(), so emptiness is the one sign of absence here.
    static void SetCommonParamAccess(const std::vector<CommonList>& list);
    static void ShowDaimon();  // his guild's emblem in the header (ui/home/HomeResource.cpp)
    static void SetProfileParamAccess(const std::vector<ProfileList>& list);
    static void SetVipList(const ::VipList* vipList);
    static void SetFollowListAccess(const ReplyList<UserDataList>& list);
    // Takes over a finished list, where the overload above is given user records. Other holders of
    // the previous list keep theirs, as just this class's pointer is replaced.
    static void SetFollowListAccess(SharedList<std::shared_ptr<sFollowList>> list) { m_FollowList = std::move(list); }
    static void SetItemDtlLit(SharedList<sItemDtlList> list);
    static void SetKizunaParamFromOwnerChara();
    static void AddSelectArenaCorpsNumber(int32_t inAdd);

    // Questions
    static int32_t AllStone();
    static int32_t GetOwnerItemNumFromDbId(int32_t dbid);  // 1 = magic stones
    static std::string GetHaveNumText(int32_t dbid);
    static int32_t GetOwnerItemNumFromItemKind(int32_t kind);  // eItemKind
    static int32_t GetHaveCharaNum();
    static int32_t GetHaveEquipNum();
    static int32_t GetOwnerCharaNumFromDbId(int32_t DbId);  // by the character's master id
    static int32_t GetOwnerEquipNumFromDataId(int32_t data_id);
    static int32_t GetStaminaRecoverItemID();
    static std::vector<GameCardDataAdapter*> GetOwnerCharaAll();
    static std::vector<int64_t> GetSameCharaOwnerCharaDbIdListFromDbId(int64_t dbid);  // the other cards; empty = none
    static std::vector<int64_t> GetSameCharaOwnerCharaIdListFromId(int32_t charaId);
    static bool IsInCorpUnit(int64_t dbid);
    static bool IsEnableSellUnit(int64_t dbid);
    static bool EnableLearn(int64_t dbid);
    static bool IsEnableSellEquip(int64_t EquipDbid);
    static bool ChkEventCharaId(int32_t chara_id);
    static bool IsUserFollow(int64_t userId);
    static bool IsNeedUpdateLastCharacterData();
    static sItemDtlList* GetItemDtlLit(int32_t itemid);
    static int32_t GutBuffValue(int32_t) { return 0; }
    // The three shrine flags are numbers that count as on from 1 up; 0 and negative values are
    // off. By their first values of 1, 1 and 0, visit and offering start enabled and the boost
    // doesn't.
    static bool EnableShrineVisit() { return m_ShrineVisitFlg > 0; }
    static bool EnableShrineOffering() { return m_ShrineOfferingFlg > 0; }
    static bool ShrineBoost() { return m_ShrineBoostFlg > 0; }
};
