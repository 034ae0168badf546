#pragma once
#include <array>

#include "ui/UiScrollListBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class ParamOugi;
class RawImageEx;
class UiScrollList;

// One secret skill by which characters can be chosen; the first one stands for all.
class MultiCorpListOugiCell : public UiScrollCell {
public:
    static constexpr const char* PANEL_LAYOUT_PATH = "Layout/mw_list/sub_mw_list_hg_panel_layout_root";
    static constexpr int32_t OUGI_ALL_ICON = 100;
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override { return m_LayoutSize; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;  // with the cell itself
    PROPERTY(int32_t, OugiID, m_ougiID)
    const ParamOugi* ParamOugiData() const { return m_paramOugi; }
    int32_t IconNo() const { return m_iconNo; }
    bool IsOugiAll() const { return m_isOugiAll; }
    bool IsCellActive() const { return m_isCellActive; }
    void SetIsCellActive(bool active);  // and remembers it
    void InitCellActive(bool active);

private:
    void update_btn_visible();
    std::vector<Ref<RawImageEx>> m_resImageList;
    const ParamOugi* m_paramOugi = nullptr;
    Vec2 m_LayoutSize;
    int32_t m_ougiID = -1, m_iconNo = -1;
    bool m_isCellActive = false, m_isOugiAll = false;
};

class MultiCorpListOugiLayoutRes : public HomeResBase {
public:
    ENUM(eLayout, BL, FL, TL, NUM);
    ENUM(ePartLayout, BL_BASE, BL_INFO, TL_BASE, NUM);
    static constexpr int32_t OUGI_ALL_ID = -1, CELL_PER_ROW = 3, OUGI_ALL_CELL_IDX = 0;

    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    void SetOugiItemList();
    GameUiObject* GetUiObj(eLayout layout) const { return m_uiObjArr[layout]; }
    GameUiObject* GetUiObj(ePartLayout layout) const { return m_uiPartObjArr[layout]; }
    UiScrollList* ScrollList() const { return m_scrollList; }
    MultiCorpListOugiCell* OugiAllCell() const;
    // Of the characters that the player has, as they use them now; the entry for all first.
    static std::vector<int32_t> proc_ougi_list();

private:
    std::array<Ptr<GameUiObject>, eLayout::NUM> m_uiObjArr;
    std::array<Ptr<GameUiObject>, ePartLayout::NUM> m_uiPartObjArr;
    Ref<UiScrollList> m_scrollList;
    std::vector<int32_t> m_ougiIdList;
};

// Beside the list of a conflict's decks: shows only those characters whose secret skills are switched on.
class MultiCorpListOugiLayoutForm : public HomeFormBase {
public:
    using CloseBtnClickDelegate = std::function<void()>;
    using OugiIconClickDelegate = std::function<void()>;
    CloseBtnClickDelegate OnCloseBtnClick;
    OugiIconClickDelegate OnOugiIconClick;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_layoutRes = As<MultiCorpListOugiLayoutRes>(res); }
    void ContInitStart() override;
    void StartInAnim();
    void StartOutAnim(bool in_isNoAnim);

private:
    void init_all_ougi_cell();
    void on_click_ougi_btn(MultiCorpListOugiCell& cell);
    void ShowInfo(const MultiCorpListOugiCell* cell);
    void Move(const char* from, const char* to, bool comes);
    Ref<MultiCorpListOugiLayoutRes> m_layoutRes;
};
