#pragma once
#include "features/guild/GuildScreen.h"
#include "ui/UiScrollList.h"

class MenuGuildEmblemChange;

// An emblem in the list of all of them; the chosen one is marked.
class GuildEmblemListCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;  // a Ref to the window
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void ShowChoice();

private:
    Ref<MenuGuildEmblemChange> m_Window;
    int32_t m_EmblemId = 0;
};

// The window in which the boss chooses the guild's emblem.
class MenuGuildEmblemChange : public GuildWindow {
public:
    static constexpr int32_t CELL_CACHE_COUNT = 30, SIDE_LINE_UP = 6;
    MenuGuildEmblemChange() : GuildWindow("root_m_guild_emblem") {}
    void ContRelease() override;
    void SetSelectEmblemId(int32_t id);
    int32_t GetSelectEmblemId() const { return m_SelectEmblemId; }
    static std::vector<int32_t> EmblemIds();  // that there are pictures of

    std::function<void(int32_t id)> PushDecideFunc;

protected:
    void InitLayout() override;
    void ContWindow() override;
    void Pressed(eUiBtnType type) override;

private:
    int32_t m_SelectEmblemId = 0;
    Ref<UiScrollList> m_UiScrollList;
    bool m_Filled = false;
};
