#pragma once
#include "features/cards/MenuListStack.h"
#include "framework/util/OfPlayer.h"

// What the soul board's menu shares with the windows over it and with those that open it.
struct MenuSoulBoardTopTypes {
    static inline OfPlayer<MenuListStack::eUseTabType> m_UseTabType =
        MenuListStack::eUseTabType::UNIT_ITEM;  // of the list that led there
    static inline OfPlayer<SceneHomeTypes::eUseListType> m_UseListType =
        SceneHomeTypes::eUseListType::NONE;  // kept while its own list is open

    static void SetUseListTypeBak();                        // gives that use back to the home scene
    static int32_t CallbackUnitSelectFilter(int64_t dbid);  // 1: the card may not be used up
};
