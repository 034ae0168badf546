#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class GameUiSpine;
class MenuUiKizunaLevelUpForm;
class MenuUiKizunaLevelUpRes;
class OwnerChara;
class ParamChara;

// Tells over any screen that a character's bond has grown. A stack makes it hidden; its layout comes with the first
// opening, and whoever opens it asks IsClose.
class MenuUiKizunaLevelUp : public MenuHomeBase {
public:
    ENUM(eCreateStep, NONE, RES_CREATE, FORM_CREATE);
    using eCanvasType = GameUpdateTypes::eCanvasType;

    MenuUiKizunaLevelUp() { m_Instance = this; }
    static MenuUiKizunaLevelUp* Instance() { return m_Instance; }  // the one made last

    void Open(int64_t unitDbId, eCanvasType canvasType);  // a card of the player's with its own bond
    void Open(int32_t unitId, int16_t level, int32_t point, eCanvasType canvasType);
    bool IsClose() const;
    void ContMain() override;

    Ptr<MenuUiKizunaLevelUpRes> m_MenuUiKizunaRes;
    Ptr<MenuUiKizunaLevelUpForm> m_MenuUiKizunaForm;

private:
    void RequestOpen();
    void OpenForm();

    static inline Ref<MenuUiKizunaLevelUp> m_Instance;
    int64_t m_UnitDbId = -1;
    int32_t m_UnitId = -1, m_KizunaPoint = -1;
    int16_t m_KizunaLv = -1;
    eCanvasType m_CanvasType = eCanvasType::NONE;
    eCreateStep m_Step = eCreateStep::NONE;
    bool m_CreateFlag = false;
};

class MenuUiKizunaLevelUpRes : public HomeResBase {
public:
    static constexpr const char* UI_PATH = "Layout/mw_kizuna/root_mw_kizuna_layout_root";
    void ContLoad() override { m_UiRootObject = CreateUI(UI_PATH, eCanvasType::NONE); }
    GameUiObject* RootLayout() const { return m_UiRootObject; }

    Ptr<GameUiObject> m_UiRootObject;
};

class MenuUiKizunaLevelUpForm : public HomeFormBase {
public:
    ENUM(eKizunaLevelUpAnimStep, NONE, LOAD_WAIT, IN_ANIM, TITLE_ANIM, CHARA_ANIM, CLOSE_ANIM);
    ENUM(eKizunaLevelUpText, CHARA_NAME, BEFORE_LEVEL, NEXT, NEXT_LV_POINT, UNLOCK_TEXT_1, UNLOCK_TEXT_2, UNLOCK_TEXT_3,
         UNLOCK_TEXT_4);
    using eCanvasType = GameUpdateTypes::eCanvasType;
    ~MenuUiKizunaLevelUpForm() override;

    void Open(int64_t unitDbId, eCanvasType canvasType);
    void Open(int32_t unitId, int16_t inLevel, int32_t inPoint, eCanvasType canvasType);
    OwnerChara* Unit() const { return m_Unit; }
    bool IsEndInit() const { return m_EndInitFlag; }
    bool IsClose() const { return m_isClose; }

    void SetRootLayout(ResBase* res) override { m_KizunaRes = As<MenuUiKizunaLevelUpRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

private:
    void InitOpen(eCanvasType canvasType);
    void SetCharacter();
    void PlaceCharacter();
    void ReleaseCharacter();
    void SetText();
    void PlayEffect(const char* layer, const char* to);
    void CallBackBtnLayout(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);

    Ptr<MenuUiKizunaLevelUpRes> m_KizunaRes;
    Ptr<GameUiSpine> m_SpineObj;
    OwnerChara* m_Unit = nullptr;
    const ParamChara* m_UnitParam = nullptr;
    std::string m_CharaName;
    std::array<std::string, 4> m_UnlockText;
    int16_t m_UnitKizunaLevel = -1;
    bool m_EndInitFlag = false, m_isClose = true;
    eKizunaLevelUpAnimStep m_AnimStep = eKizunaLevelUpAnimStep::NONE;
};
