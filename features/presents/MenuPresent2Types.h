#pragma once
#include <array>
#include <memory>

#include "engine/base/DateTime.h"
#include "scenes/SceneHomeTypes.h"

struct PresentSortLayoutFormTypes {
    ENUM(eFilter, NONE = -1, ALL, UNIT, ITEM, STONE, MONEY, TOKU, NUM);
    ENUM(eAlignmentSequence, UP, DOWN);
    ENUM(eSort, NONE = -1, IN_ORDER_OF_GET, NUM);

    struct FilterValues {
        std::array<bool, eFilter::NUM> filterFlg{true};
        std::vector<eFilter> filter{eFilter::ALL};  // the kinds that are left out; ALL = none
        int16_t alignmentSequence = eAlignmentSequence::DOWN, sort = eSort::IN_ORDER_OF_GET;
    };
    struct FilterData : Object, FilterValues {
        void SetData(const FilterValues& data) { static_cast<FilterValues&>(*this) = data; }
    };
};

struct MenuPresent2Types {
    ENUM(ePresentBoxKind, NORMAL = 1, GUILD);
    ENUM(eTabType, NO_GET, GET, NUM);
    // What came of the last request for several presents.
    ENUM(eNoGetType, RECEIVE_ALL_ITEMS, PARTIALLY_UNRECEIVED, CARD_UNRECEIVED, EXTEND_GET_NOT_ALL);

    // One present, as the box, its list, the rows and the windows share it.
    struct sPresentData {
        int64_t userPresentId = 0;
        DateTime sendDt, limitDt;
        int32_t messageId = -1;
        std::string param1, param2, param3;
        int16_t kind = 0;  // eRewardKind
        int32_t value = 0, count = 0;
        int16_t levelMax = 0, level = 0, awaken = 0, transcends = 0;  // of a character
        int16_t recevedFlg = 0;
        bool checkFlg = false;
    };
    using PresentList = std::vector<std::shared_ptr<sPresentData>>;

    struct sPresentTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        int16_t presentBoxKind = ePresentBoxKind::NORMAL;
        explicit sPresentTransitionArgument(int16_t kind) : presentBoxKind(kind) {}
    };
    struct sPresentFilterTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        Ptr<PresentSortLayoutFormTypes::FilterData> filterData;
        explicit sPresentFilterTransitionArgument(Ptr<PresentSortLayoutFormTypes::FilterData> in_filterData)
            : filterData(std::move(in_filterData)) {}
    };
};
