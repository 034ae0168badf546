#pragma once
#include "features/gvg/battle/GvGBtlForm.h"
#include "features/gvg/core/GvGRecords.h"

class MenuGvGBtlFormOugiDuringInfoDialog;

// A special move or an order in effect: its picture, how many uses are one, how long it lasts. It flashes near its end.
class GvGBtlIconOugiDuring {
public:
    ENUM(EnDispType, Normal, BattleFrontGorei);
    GvGBtlIconOugiDuring(int32_t dispType, GameUiObject* icon, GameUiObject* time);
    void SetOugiDuring(const GvG::OugiDuringMargeInfo& info);
    void Update(bool enable);
    int32_t OugiID() const { return m_OugiID; }

private:
    // A view that flashes or rests.
    struct Flash {
        Ref<GameUiObject> ui;
        const char* layer;
        int32_t shown = -1;
        bool isOn = false;
        void Update();
    };
    Flash m_Icon, m_Time;
    int32_t m_OugiID = 0;
    bool m_IsShown = false;
};

// All special moves and orders in effect, many uses as one, and what they add to the player's corps.
class MenuGvGBtlFormRootOugiDuringIcon : public GvGBtlForm {
public:
    static constexpr int32_t csOugiIconMax = 10;
    struct Merged {
        std::vector<GvG::OugiDuringMargeInfo> own, all;  // the player's uses; the guild's, orders first
    };
    static Merged Merge(std::vector<GvG::sOugiDuring> uses);

    void Initialize(MenuGvGBtlRes* res, Ref<MenuGvGBtlFormOugiDuringInfoDialog> dialog);
    void Destroy() override;
    void UpdateOugiIcon();  // once a frame

private:
    using Icons = std::vector<GvGBtlIconOugiDuring>;
    void Init() override;
    void UpdateTotals();
    void UpdateCategories();
    Ref<MenuGvGBtlFormOugiDuringInfoDialog> m_FormOugiDuringInfoDialog;
    Icons m_IconOugiDuringOwnPT, m_IconOugiDuringOwnGuild, m_IconOugiDuringEnemyGuild, m_IconGoreiDuringOwner,
        m_IconGoreiDuringEnemy;
};
