#pragma once
#include "features/gacha/GachaLineup.h"
#include "features/gacha/GachaPictures.h"
#include "ui/UiScrollList.h"

// The lineups as banners on a strip that has no end: the selected one stands in the middle. Another one slides there;
// then the strip is laid anew around it.
class GachaTabs : public Object {
public:
    static constexpr int32_t TAB_MAX = 21, TAB_CENTER_NUM = 10, TAB_OBJ_NUM = 6, TAB_SCROLL_END_WAIT = 3;
    static constexpr float TAB_SCROLL_MARGINE = 340, TAB_SCROLL_RATE = 0.5f, TAB_SCROLL_ALLOWABLE_VALUE = 2;
    using Lineups = std::vector<std::shared_ptr<MenuGacha2Types::sGachaList>>;
    using Places = std::array<int32_t, TAB_MAX>;

    // Which lineups get a place. All lucky bags share the first one that is not sold out.
    static Lineups Listed(const Lineups& all);
    // Which of `count` lineups stands at each place when this one is in the middle.
    static Places Around(int32_t selected, int32_t count);

    void Setup(GameUiObject& ui, Lineups lineups, int32_t selected, GachaPictures* pictures);
    bool Cont();  // once a frame; true when it stands
    void Next() { SelectTab(TAB_CENTER_NUM + 1); }
    void Prev() { SelectTab(TAB_CENTER_NUM - 1); }
    void SetActive(bool active) { m_Active = active; }
    void Release();
    const Lineups& All() const { return m_Lineups; }
    const std::shared_ptr<MenuGacha2Types::sGachaList>& Selected() const { return m_Lineups[m_Selected]; }

    std::function<void()> Changed;  // another lineup is selected

private:
    ENUM(eTabScrollState, LOAD, IDLE, UPDATE, UPDATE_END);
    void SelectTab(int32_t place);
    void Lay();
    float CellWidth() const;
    float Offset() const;  // of the content, to the left
    void SetOffset(float offset);

    Lineups m_Lineups;
    size_t m_Selected = 0;
    Places m_TabIndexList{};
    Ref<UiScrollList> m_List;
    Ref<GachaPictures> m_Pictures;
    eTabScrollState m_TabScrollState = eTabScrollState::LOAD;
    float m_Goal = 0;
    int32_t m_ScrollEndCount = 0;
    bool m_IsTabScroll = false, m_Active = true;
};
