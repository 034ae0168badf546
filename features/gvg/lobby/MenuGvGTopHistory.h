#pragma once
#include "features/gvg/lobby/GvGResult.h"
#include "features/gvg/lobby/GvGWindow.h"

// A battle of both guilds, with the way to its result.
class MenuGvGTopHistoryCell : public GvGCell {
public:
    void Create(const ScrollValue& option) override;  // a bool: there is a way
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override { m_OnClick = std::move(onClick); }

private:
    void Ready() override;
    Ref<GameUiObject> m_LayoutGuild;
    const GvGHistory::History* m_History = nullptr;
    ClickEvent m_OnClick;
    bool m_isDetailBtn = true;
};

// The guild's last battles. One that the player chooses opens with its result.
class MenuGvGTopHistory : public GvGWindow {
public:
    MenuGvGTopHistory() : GvGWindow("m_gvg_top/root_m_gvg_top_record", "root_m_gvg_top_record_set_m_gvg_top_record") {}
    void Initialize(GvGHistory history, bool isDetailBtn) {
        m_GvGHistory = std::move(history), m_isDetailBtn = isDetailBtn;
    }

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    void RequestTransitonResult(int32_t ymd, int32_t round);
    GvGHistory m_GvGHistory;
    bool m_isDetailBtn = true;
    int32_t m_YMDPrev = 0, m_YMD = 0, m_Round = 0;
};
using MenuGvGTopHistoryStack = GvGWindowStack<MenuGvGTopHistory>;
