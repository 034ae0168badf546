#pragma once
#include "scenes/SceneHomeTypes.h"
#include "scenes/StackInWork.h"

// The stack of the card lists. Whoever opens one first says how it is to be used: each call of SetSceneStartParam adds
// an argument, and leaving the list takes it away again.
class MenuListStack : public StackInWork {
public:
    using SceneTab = SceneHomeTypes::SceneTab;
    ENUM(eUseTabType, UNIT_ONLY, UNIT_ONLY_MULTI, UNIT_ITEM, STRENGTHEN_MATERIAL, AWAKE_UNIT, UNIT_ONLY_EQUIP,
         LIMIT_BREAK, EQUIP_ONLY_EQUIP, SCOUT_ARENA_UNIT_ONLY_MULTI, FAVORITE_CHARA);
    ENUM(eBtnTab, NONE, UNIT_SIMPLE, HELPER_CHANGE, ITEM_LIST, LIMIT_BREAK_LIST, EQUIP_LIST, EQUIP_UNIT_LIST);
    using SelectCheck = std::function<int32_t(int64_t dbid)>;
    struct sListArgument : Object {
        std::string UniqueID;
        eUseTabType m_UseTabType = eUseTabType::UNIT_ONLY;
        int32_t m_SelectMax = 1;  // 0: only to look at
        SceneTab m_LastSceneTab = SceneTab::NONE, m_NextSceneTab = SceneTab::NONE;
        Ptr<SceneHomeTypes::sSceneTransitionArgument> m_TransitionArgument;
        SelectCheck m_SelectCheckFunc;
        int64_t m_ComparisonUnitDb = -1;
        bool m_FromTower = false;  // opened from the tower event
        bool m_IsEnableNotSelect = false, m_IsEnableRemove = false, m_IsNeedmargine = false, m_IsEnableSellBtn = false;
        eBtnTab m_NowTab = eBtnTab::NONE;
        std::vector<int64_t> m_StartSelectDbid;
        std::function<void()> DecideFunc, m_RetrunFunc;
    };
    void UpdateScrollListByExSkill() { NotBuilt("MenuListStack::UpdateScrollListByExSkill"); }
    MenuListStack() : StackInWork("一覧") {}

    static void SetSceneStartParam(eUseTabType type, int32_t selectmax, SceneTab lastscene, SelectCheck callback = {},
                                   std::vector<int64_t> list = {}, bool enable_not_select = false,
                                   eBtnTab default_tab = eBtnTab::NONE, const std::string& uniqueId = {});
    // Of the newest argument.
    static void SetSceneStartOptionParam(int64_t unit_prev_dbid, bool hide_remove_panel, bool add_margine,
                                         bool use_sell_btn, SceneHomeTypes::eUseListType use_type);
    static void SetNextScene(SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    static void SetDecideFunc(std::function<void()> act) {
        if (auto last = LastArgument()) last->DecideFunc = std::move(act);
    }
    static void SetRetrunFunc(std::function<void()> act) {
        if (auto last = LastArgument()) last->m_RetrunFunc = std::move(act);
    }
    static SceneTab GetSceneAfterSelectUnitDbid(std::vector<int64_t>& list) {
        list = NowArgument ? m_SelectDbid : std::vector<int64_t>();
        return NowArgument ? NowArgument->m_LastSceneTab : SceneTab::NONE;
    }
    static Ptr<sListArgument> LastArgument() { return m_ArgumentList.empty() ? nullptr : m_ArgumentList.back(); }
    // Goes back to the argument before the present one.
    static void SetSceneHistory();

    static inline std::vector<int64_t> m_SelectDbid;
    static inline Ptr<sListArgument> NowArgument;
    static inline std::vector<Ptr<sListArgument>> m_ArgumentList;
    static inline bool m_SkipArgumentList = false, m_AddListFlg = false;
};
