#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// The small card of a character.
class CardILayout : public Object {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_i_layout_root";
    ENUM(eDispLeaderType, NONE, QUEST, GVG, DISPATCH, ALL);

    void SetLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    bool GetIsReadyLayout() const;
    GameUiObject* RootLayout() const { return m_RootLayout; }
    void ReleaseLayout();
    void SetUnitId(int32_t id, eDispLeaderType type = eDispLeaderType::NONE,
                   bool arena_shop = false);  // by its master id

    Ptr<GameUiObject> m_RootLayout;
};
