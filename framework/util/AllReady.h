#pragma once
#include <algorithm>

// Whether all of them are there: elements of a layout, cards, forms or steps. An empty place is not.
template <class List>
bool AllReady(const List& list) {
    return std::ranges::all_of(list, [](auto& one) {
        if constexpr (requires { one->ChkInitLayout(); })
            return one && one->ChkInitLayout();
        else if constexpr (requires { one->GetIsReadyLayout(); })
            return one && one->GetIsReadyLayout();
        else
            return one && one->IsReady();
    });
}
