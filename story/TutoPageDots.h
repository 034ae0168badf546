#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// The dots below picture pages: one a page, centred, the page shown is lit. There is room for nine; a single page has
// none.
class TutoPageDots {
public:
    static constexpr int32_t DOT_MAX = 9;
    void Init(GameUiObject* layout, int32_t pages);
    void Set(int32_t page, bool lit) const;

private:
    std::string Name(int32_t page) const;
    Ref<GameUiObject> m_Layout;
    int32_t m_Pages = 0;
};
