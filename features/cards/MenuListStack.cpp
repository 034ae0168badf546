#include "features/cards/MenuListStack.h"

#include "engine/base/Number.h"
#include "scenes/SceneHome.h"

void MenuListStack::SetSceneStartParam(eUseTabType type, int32_t selectmax, SceneTab lastscene, SelectCheck callback,
                                       std::vector<int64_t> list, bool enable_not_select, eBtnTab default_tab,
                                       const std::string& uniqueId) {
    auto argument = New<sListArgument>();
    argument->UniqueID =
        uniqueId.empty() ? "uniqueId_" + ToText(static_cast<int32_t>(m_ArgumentList.size())) : uniqueId;
    argument->m_UseTabType = type;
    argument->m_SelectMax = selectmax;
    argument->m_LastSceneTab = lastscene;
    argument->m_IsEnableRemove = selectmax == 1;
    argument->m_SelectCheckFunc = std::move(callback);
    argument->m_StartSelectDbid = std::move(list);
    argument->m_IsEnableNotSelect = enable_not_select;
    argument->m_NowTab = default_tab == eBtnTab::NONE ? eBtnTab::UNIT_SIMPLE : default_tab;
    m_ArgumentList.push_back(argument);
    m_SkipArgumentList = false;
    m_AddListFlg = true;
}

void MenuListStack::SetSceneStartOptionParam(int64_t unit_prev_dbid, bool hide_remove_panel, bool add_margine,
                                             bool use_sell_btn, SceneHomeTypes::eUseListType use_type) {
    if (auto argument = LastArgument()) {
        argument->m_ComparisonUnitDb = unit_prev_dbid;
        argument->m_IsEnableSellBtn = use_sell_btn;
        if (hide_remove_panel) argument->m_IsEnableRemove = false;
        argument->m_IsNeedmargine = add_margine;
    }
    SceneHome::SetUseListType(use_type);
}

void MenuListStack::SetNextScene(SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    if (auto last = LastArgument()) last->m_NextSceneTab = tab, last->m_TransitionArgument = std::move(argument);
}

void MenuListStack::SetSceneHistory() {
    if (!m_ArgumentList.empty()) m_ArgumentList.pop_back();
    NowArgument = LastArgument();
    m_SkipArgumentList = m_AddListFlg = false;
}
