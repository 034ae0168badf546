#pragma once
#include "features/status/MenuBaseUiStatusEquip.h"
#include "net/CommandCom.h"
#include "net/commands/UserEquip.h"
#include "ui/home/HomeResBase.h"

class CardItemLayout;
class OwnerEquip;
class ParamAbility;
class ParamEquip;

class MenuResUiStatusEquip : public HomeResBase {
public:
    static constexpr const char* LAYOUT_PATH_WINDOW = "Layout/mw_status/root_mw_status_equ_layout_root";
    void ContLoad() override;
    void Destroy() override;

    Ptr<GameUiObject> m_UiWindowObject;
    Ptr<CardItemLayout> m_CardItemLayout;
};

class MenuFormUiStatusEquip : public StatusWindowForm {
public:
    ENUM(eText, TITLE, NAME, CONTENT, POSSESSION_NUM_TITLE, POSSESSION_NUM_VALUE, ABILITY_NAME, ABILITY_LEVEL,
         POTENTIAL_ABILITY);
    ENUM(EquipStatusBtn, CLOSE = 1, SCR = 7, EQUIP = 10, STRENGHTEN, REMOVE, FAVORITE, ABILITY,
         RELEASE_POTENTIAL_ABILITY, POTENTIAL_ABILITY);
    using Task = std::function<void()>;

    void SetRootLayout(ResBase* res) override { m_ResUnitBase = As<MenuResUiStatusEquip>(res); }
    void ContInitStart() override;
    void Open(int64_t dataID, bool isParamDbid, eCanvasType canvasType, bool isRemoveBtn, bool isStrBtn, bool isEquBtn,
              bool isRlsPotenBtn, bool isChangeTextrue, int32_t equipLv, int32_t equipAbiLv);
    GameUiObject* Window() override { return m_ResUnitBase ? m_ResUnitBase->m_UiWindowObject.Get() : nullptr; }
    void EndAccess();
    static std::string GetAbiltyLevelText(int32_t level, int32_t maxLevel);

    std::function<void(int64_t userEquipId, int16_t favorite, Task completed)> SetFavoriteAccess;
    std::function<bool(int64_t userEquipId, Task completed)> RemoveAccess;  // false: nobody wears it
    std::function<void(int64_t userEquipId)> ReleasePotentialAbilityAccess;
    MenuBaseUiStatusEquip::EquipAction m_StrBtnAct, m_EquBtnAct;
    bool m_IsAccess = false;  // a request runs

private:
    GameUiObject& Body() const { return *m_ResUnitBase->m_UiWindowObject; }
    ParamEquip* Master() const;
    OwnerEquip* Owned() const;  // none for a piece of the master data, and for one that has gone
    bool IsWorn() const;
    bool HasPotential() const;
    void Enable(EquipStatusBtn button, bool enable);
    void ShowLock(bool on);
    std::pair<int32_t, int32_t> AbilityLevels() const;  // now, and at most
    void ShowAbility();
    void ShowPotential();
    void ShowButtons();
    std::string EffectText() const;
    void AllButtonTouchSet(bool touchEnable);
    void CallbackWindowBtnAnimEnd(EquipStatusBtn type);
    bool CheckUnlocked() const;  // says so when equipment is not open to the player yet
    void Equip();
    void Strengthen();
    void Remove();
    void ToggleFavorite();
    void ShowDialog(bool potential);
    void SelectPotentialItem();
    void ShowAgain();

    Ref<MenuResUiStatusEquip> m_ResUnitBase;
    int64_t m_EquipId = -1;
    int32_t m_pEquipId = -1, m_EquipLevel = 1, m_EquipAbilityLevel = 0;
};

// Locks a piece, or opens its lock.
class NetUserEquipSetEquipFavoriteComAccess : public CommandCom<NetUserEquipSetEquipFavorite> {
protected:
    void OnSucceeded() override;
};
