#pragma once
#include "scenes/SceneHomeTypes.h"

struct ConfigLayoutFormTypes {
    ENUM(eTabKind, VOLUME, PUSH, POINTER, DOWN_LOAD, STAFF_ROLL, OTHER, CODE_INPUT, VIBLATION);
    // All pages, with their buttons and the texts on these. Without a text there is no button: whoever is sent there
    // finds the page that has it. Without a layout the page is a list of many, or still to come.
    struct sPage {
        eTabKind tab;
        int32_t button, label;
        const char *layout, *inOutLayer;
    };
    static constexpr sPage PAGES[] = {
        {eTabKind::VOLUME, 0, 31, "sub_mw_option_00", "sub_mw_option_00_set_mw_option_00"},
        {eTabKind::PUSH, 1, 32, "sub_mw_option_01", "sub_mw_option_01_set_mw_option_01"},
        {eTabKind::POINTER, 1, 0, nullptr, "sub_mw_option_05_set_mw_option_01"},
        {eTabKind::DOWN_LOAD, 2, 34, "sub_mw_option_02", "sub_mw_option_02_set_mw_option_02"},
        {eTabKind::STAFF_ROLL, 3, 35, nullptr, nullptr},
        {eTabKind::OTHER, 4, 36, "sub_mw_option_04", "sub_mw_option_04_set_mw_option_04"},
        {eTabKind::CODE_INPUT, 5, 0, "sub_mw_option_06", "sub_mw_option_06_set_mw_option_06"},
        {eTabKind::VIBLATION, 5, 38, "sub_mw_option_07", "sub_mw_option_07_set_mw_option_07"},
    };
    static const sPage* FindPage(eTabKind tab) {
        for (auto& page : PAGES)
            if (page.tab == tab) return &page;
        return nullptr;
    }
    static const sPage* PageOfButton(int32_t button) {
        for (auto& page : PAGES)
            if (page.button == button && page.label) return &page;
        return nullptr;
    }
    // On which page the options open.
    struct sConfigTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sConfigTransitionArgument(eTabKind kind) : tab(kind) {}
        eTabKind tab;
    };
};
