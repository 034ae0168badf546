#pragma once
#include <map>

#include "features/cards/CardListLayoutFormTypes.h"
#include "features/cards/SortUnitTypes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHomeTypes.h"

class MenuAllCardList2;

// The stack of the card lists. Whoever opens one first says how it is to be used: each call of SetSceneStartParam adds
// an argument, and leaving the list takes it away again.
class MenuListStack : public MenuStackBase {
public:
    using SceneTab = SceneHomeTypes::SceneTab;
    using eUseListType = CardListLayoutFormTypes::eUseListType;
    using eUseType = SortUnitTypes::eUseType;
    ENUM(eUseTabType, UNIT_ONLY, UNIT_ONLY_MULTI, UNIT_ITEM, STRENGTHEN_MATERIAL, AWAKE_UNIT, UNIT_ONLY_EQUIP,
         LIMIT_BREAK, EQUIP_ONLY_EQUIP, SCOUT_ARENA_UNIT_ONLY_MULTI, FAVORITE_CHARA);
    ENUM(eBtnTab, NONE, UNIT_SIMPLE, HELPER_CHANGE, ITEM_LIST, LIMIT_BREAK_LIST, EQUIP_LIST, EQUIP_UNIT_LIST);
    using Decide = std::function<void()>;
    using SelectCheck = std::function<int32_t(int64_t dbid)>;  // bits of CardListLayoutFormTypes::eLimitType
    using Select = std::function<bool(const std::vector<int64_t>& selection, int64_t dbid)>;

    // One opening of the list.
    struct sListArgument : Object {
        std::string UniqueID;
        eUseTabType m_UseTabType = eUseTabType::UNIT_ONLY;
        int32_t m_SelectMax = 1;  // 0: only to look at
        SceneTab m_LastSceneTab = SceneTab::NONE, m_NextSceneTab = SceneTab::NONE;
        SelectCheck m_SelectCheckFunc;
        Ptr<SceneHomeTypes::sSceneTransitionArgument> m_TransitionArgument;
        bool m_IsEnableNotSelect = false;
        int64_t m_ComparisonUnitDb = -1;  // whom the choice replaces
        bool m_IsEnableRemove = false, m_IsNeedmargine = false, m_IsEnableSellBtn = false;
        eBtnTab m_NowTab = eBtnTab::NONE;
        std::vector<int64_t> m_StartSelectDbid;  // 0: an empty place
        Decide DecideFunc;
        Select SelectFunc;
        bool m_IsOpenStatus = false;  // begins with the status of the card below
        int64_t m_OpenStatusUnitDbid = -1;
        Decide m_RetrunFunc;  // what the header's back button does
        eUseType m_UseType = eUseType::STRENGTHEN;
        int32_t m_EquipIndex = -1, m_EquipUnitDbid = -1, m_EquipFilterIndex = -1;
        Decide m_EquipUpDateFunc;
        bool m_EquipUpDateFlg = false, m_IsOutAnimeReq = false;
        eUseListType m_UseListType = eUseListType::ALL_LIST;
        bool m_IsReloadAfterSell = false;
        bool m_FromTower = false;  // opened from the tower event
        std::map<int32_t, float> m_scrollAmount;

        void SetScrollAmount(eBtnTab tab, float amount) { m_scrollAmount[tab] = amount; }
        float GetScrollAmount(eBtnTab tab) const;  // 1 = the top
    };
    // For a partner of the same character as the card, or of that character.
    struct sAllCardListTransition : SceneHomeTypes::sSceneTransitionArgument {
        sAllCardListTransition(int64_t in_unitId, int32_t charaId) : unitId(in_unitId), CharaId(charaId) {}
        int64_t unitId;
        int32_t CharaId;
    };

    void MenuInsert() override;
    eUseListType GetNowListMode() const;
    static eUseType UseTypeOf(const sListArgument& argument);  // by its list mode
    void UpdateScrollListByExSkill();

    static void SetSceneStartParam(eUseTabType type, int32_t selectmax, SceneTab lastscene, SelectCheck callback = {},
                                   std::vector<int64_t> list = {}, bool enable_not_select = false,
                                   eBtnTab default_tab = eBtnTab::NONE, const std::string& uniqueId = {});
    // These are about the newest argument.
    static void SetSceneStartOptionParam(int64_t unit_prev_dbid, bool hide_remove_panel, bool add_margine,
                                         bool use_sell_btn, SceneHomeTypes::eUseListType use_type);
    static void SetEquipOptionParam(int32_t UnitDbID, int32_t FilterIndex, Decide action);
    static void SetNextScene(SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    static void SetDecideFunc(Decide act);
    static void SetSelectFunc(Select act);
    static void SetRetrunFunc(Decide act);
    static Ptr<sListArgument> LastArgument() { return m_ArgumentList.empty() ? nullptr : m_ArgumentList.back(); }
    // The next entry goes on with the argument before the newest; not right after a new one came.
    static void SetSkipArgumentList(bool skip);
    static bool SkipArgumentList() { return m_SkipArgumentList; }
    // Goes back to the argument before the present one.
    static void SetSceneHistory();
    static void RemoveArgumentFromUniqueId(const std::string& uniqueID);
    // What was chosen, and the tab that asked for it.
    static SceneTab GetSceneAfterSelectUnitDbid(std::vector<int64_t>& list);

    // What the quest that a list serves is about.
    static void SetCharaQuestId(int32_t personId) { m_CheckPersonId = personId; }
    static void SeBoostDispFlg(bool flg) { m_BoostDispFlg = flg; }
    static void SetEventId(int32_t id) { m_EventId = id; }

    static inline OfPlayer<std::vector<int64_t>> m_SelectDbid;
    static inline OfPlayer<Ptr<sListArgument>> NowArgument;
    static inline OfPlayer<int32_t> m_CheckPersonId = -1, m_EventId = -1;
    static inline OfPlayer<bool> m_BoostDispFlg = true;
    static inline OfPlayer<std::vector<Ptr<sListArgument>>> m_ArgumentList;
    static inline OfPlayer<bool> m_SkipArgumentList = false, m_AddListFlg = false;

private:
    Ref<MenuAllCardList2> menu;
};
