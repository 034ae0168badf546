#pragma once
#include <span>

#include "ui/home/HomeResBase.h"

// A layout of a screen: its file below Layout/, and the view with which it comes and goes.
struct PartRow {
    const char *file, *way = nullptr;
    GameUiObject::eCanvasType canvas = GameUiObject::eCanvasType::UI;
    bool raycast = false;
    GameUiObject::AnchorPosition anchor = GameUiObject::AnchorPosition::AUTO;
    bool wholeScreen = false;                                    // what scrolls in it fills a screen of any shape
    GameUiObject::PoolType pool = GameUiObject::PoolType::None;  // only where the screen fills all that it shows
};

// The layouts of a screen as rows of a table, in the order of its enumeration of them.
//     enum { BG, LIST };
//     constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, Canvas::BOTTOM}, {"m_rank/root_m_rank_fr"}};
//     ShopRes::ShopRes() : PartsRes(PARTS) {}
class PartsRes : public HomeResBase {
public:
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    GameUiObject& operator[](size_t part) const { return *m_Parts[part]; }
    bool IsThere() const { return !m_Parts.empty(); }

    // All that come and go.
    void Move(const char* from, const char* to) const;
    void MoveIn() const;   // go_in to st_in
    void MoveOut() const;  // go_out to st_out
    bool IsMoving() const;
    void SetTouch(bool on) const;  // for a while
    void SetDispActive(bool active) const;

protected:
    explicit PartsRes(std::span<const PartRow> rows) : m_Rows(rows) {}

private:
    const std::span<const PartRow> m_Rows;
    std::vector<Ptr<GameUiObject>> m_Parts;
};
