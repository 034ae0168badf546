#pragma once
#include <array>

#include "scenes/SceneHomeTypes.h"

struct PresentSortLayoutFormTypes {
    ENUM(eFilter, NONE = -1, ALL, UNIT, ITEM, STONE, MONEY, TOKU, NUM);
    ENUM(eAlignmentSequence, UP, DOWN);
    ENUM(eSort, NONE = -1, IN_ORDER_OF_GET, NUM);

    struct FilterData : Object {
        std::array<bool, eFilter::NUM> filterFlg{true};
        std::vector<eFilter> filter{eFilter::ALL};  // the kinds that are left out; ALL = none
        int16_t alignmentSequence = eAlignmentSequence::DOWN, sort = eSort::IN_ORDER_OF_GET;
    };
};

struct MenuPresent2Types {
    struct sPresentFilterTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        Ptr<PresentSortLayoutFormTypes::FilterData> filterData;
        explicit sPresentFilterTransitionArgument(Ptr<PresentSortLayoutFormTypes::FilterData> in_filterData)
            : filterData(std::move(in_filterData)) {}
    };
};
