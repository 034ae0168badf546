#pragma once
#include "framework/screen/GameUpdateTypes.h"
#include "framework/screen/LivingMenus.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class ExtraWindowForm;
class ExtraWindowRes;
class HomeLayoutRootRes;
class MenuUiStatusUnitForm;
class MenuUiStatusUnitRes;
class ParamChara;
struct UserCharaList;

// The window that tells all about a character, over any screen. Screens that show characters often make its menu
// hidden; all others open it through Request. Several may be there, one a stack; the newest is the one that is reached.
class MenuUiStatusUnit : public MenuHomeBase {
public:
    ENUM(eCreateStep, NONE, RES_CREATE, FORM_CREATE);
    using eCanvasType = GameUpdateTypes::eCanvasType;
    using Action = std::function<void()>;
    using CardAction = std::function<void(int64_t userCharacterId)>;

    MenuUiStatusUnit();
    ~MenuUiStatusUnit() override;
    static MenuUiStatusUnit* Instance() { return m_Living.Newest(); }
    // Runs the task with the window there: pushes a stack that makes it; drops the task while the window is open.
    static void Request(Action task);

    void Open(int64_t unitDbId, eCanvasType canvasType, HomeLayoutRootRes* homeLayout = nullptr);
    // A character that the player need not own. maxFlag: its skills at their highest; maxLvOne: but its abilities at 1.
    void Open(int32_t unitId, int32_t level, eCanvasType canvasType, int32_t awake, int32_t limit, bool maxFlag,
              bool maxLvOne);
    void Open(int32_t unitId, const UserCharaList& unit, eCanvasType canvasType);  // another player's
    void Close();

    bool IsOpen() const;  // or about to be
    bool IsOpenComplete() const;
    bool IsOpenReady() const;
    bool IsClose() const;  // it has left the screen

    void SetTitleText(const std::string& text);
    void SetYesNoButtonCallBack(Action yes_callback, Action no_callback);
    void SetSellCompleteAction(CardAction task) {
        m_SellCompleteAction = std::move(task);
    }  // without one nothing is sold
    void SetFavoriteCompleteAction(CardAction task) { m_FavoriteCompleteAction = std::move(task); }
    void SetSellButton();
    void SetEnablePreviewFlg(bool flg);
    void UpDateEquipIcon();
    void ResetCallback();
    void SetActiveSpine(bool active);

    void ComSwitchOugi();  // to the character's other secret skill
    void ShowErrorDialog(int32_t type);
    PROPERTY(int32_t, ActivatingOugiBackUp, m_ActivatingOugiBackUp)
    void SetActivateOugi(int32_t ougi2Num) { m_ActivatingOugi = ougi2Num; }
    int32_t ActivatingOugi() const { return m_ActivatingOugi; }
    bool IsOugi2Chara() const { return m_isOugi2Chara; }

    // They hold for every later opening until someone changes them; closing sets the first back to true.
    PROPERTY(bool, DispEventIconFlg, m_DispEventIconFlg)
    PROPERTY(bool, IsCloseUnitEditBtn, m_IsCloseUnitEditBtn)
    PROPERTY(bool, DispGetPerfomanceBtnFlg, m_DispGetPerfomanceBtnFlg)
    PROPERTY(bool, IsMenuListStackDoubled, m_isMenuListStackDoubled)
    PROPERTY(bool, IsOpChara, m_isOpChara)
    PROPERTY(bool, IsTower, m_IsTower)
    HomeLayoutRootRes* GetHomeLayout() const { return m_HomeLayout; }
    int64_t UnitDbId() const { return m_UnitDbId; }

    void ResInsert() override;
    void ContMain() override;
    void ContRelease() override;

    Ptr<MenuUiStatusUnitRes> m_MenuUiStatusUnitRes;
    Ptr<MenuUiStatusUnitForm> m_MenuUiStatusUnitForm;
    Action Yes_CallBackButtonPush, No_CallBackButtonPush;
    Ref<HomeLayoutRootRes> m_HomeLayout;
    int32_t m_ActivatingOugi = 0,
            m_ActivatingOugiBackUp = 0;  // 0 the first secret skill, 1 the second, -1 none or not known
    bool m_DispEventIconFlg = true, m_IsCloseUnitEditBtn = false, m_DispGetPerfomanceBtnFlg = false,
         m_isMenuListStackDoubled = false, m_isOpChara = false, m_IsTower = false, m_isOugi2Chara = false;

    // The window for extra skills, made when it is first asked for.
    Ptr<ExtraWindowRes> m_ExtraWindowRes;
    Ptr<ExtraWindowForm> m_ExtraWindowForm;

private:
    void Borrow(eCanvasType canvasType);
    void SetOugi2Flg(int32_t charaId, int32_t activating);
    void RequestOpen();  // at once, or as soon as the layouts are there
    void CreateForm();
    void OpenForm();
    void TakeHeader();
    void GiveHeaderBack();
    void BackBtnAction();
    void ContExtraWindow();
    void ContCovered();
    void SetCharacterFavorite(int64_t userCharacterId, int16_t favorite, const Action& task);
    void SellUnit(int64_t userCharacterId);

    static inline LivingMenus<MenuUiStatusUnit> m_Living;
    CardAction m_SellCompleteAction, m_FavoriteCompleteAction;
    OwnHeader m_Header;
    BackKey m_BackKey;
    FillsScreen m_Fills;
    HeaderAndBarOff m_BarsOff;                              // until the form is there, and while a card is sold
    std::optional<std::pair<int32_t, int32_t>> m_ExtraReq;  // the kind of step and of skill
    std::string m_TitleText;
    std::shared_ptr<const UserCharaList> m_OpUnit;
    int64_t m_UnitDbId = -1;
    int32_t m_UnitId = -1, m_UnitLevel = -1, m_UnitAwake = -1, m_UnitLimit = -1;
    eCanvasType m_CanvasType = eCanvasType::NONE;
    eCreateStep m_Step = eCreateStep::NONE;
    bool m_CreateFlag = false, m_MaxFlag = false, m_MaxLvOne = false, m_EnablePreviewFlg = false, m_IsCovered = false;
};

// For the screen below: the window has closed and may have changed its character.
class UnitStatusWatch {
public:
    bool HasClosed() {  // once
        const auto* window = MenuUiStatusUnit::Instance();
        const bool open = window && window->IsOpen();
        return std::exchange(m_IsOpen, open) && !open;
    }

private:
    bool m_IsOpen = false;
};

// Makes the window of characters, runs the task once and goes when the window has closed.
class MenuUnitStack : public MenuStackBase {
public:
    explicit MenuUnitStack(std::function<void()> task) : m_Task(std::move(task)) {}
    void MenuInsert() override;
    void SetActive(bool active) override;

private:
    void ChkReadyMenu();
    Ptr<MenuUiStatusUnit> m_Menu;
    std::function<void()> m_Task;
    bool m_IsActive = true;
};
