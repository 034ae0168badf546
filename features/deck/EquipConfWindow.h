#pragma once
#include "features/deck/EquipListForm.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;
class MenuStackEquipChangeConfWindow;
class MenuStackEquipmentCharaChangeConfWindow;

// Small windows that ask before a character puts something on. The opener tells the stack what it is about; the answer
// comes when the window has gone.

class EquipConfWindowRes : public HomeResBase {
public:
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject;
};
class EquipmentCharaChangeConfWindowRes : public EquipConfWindowRes {
public:
    static constexpr const char* ROOT_LAYOUT_PATH = "Layout/c_win/root_c_win_equ_ch_layout_root";
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    Ptr<CardILayout> m_CardILayout1, m_CardILayout2;
};
class EquipChangeConfWindowRes : public EquipConfWindowRes {
public:
    static constexpr const char* ROOT_LAYOUT_PATH = "Layout/c_win/root_c_win_equ_layout_root";
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    Ptr<CardItemLayout> m_ItemLayout;
};

class EquipConfWindowForm : public HomeFormBase {
public:
    ENUM(eButton, None, Yes = 5, No);
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContRelease() override;
    bool InitForm() const { return m_InitForm; }
    eButton PushButton() const { return m_Button; }

protected:
    virtual EquipConfWindowRes* Res() const = 0;
    virtual const char* Layer() const = 0;
    virtual void Fill(GameUiObject& window) = 0;

private:
    void Push(eButton button);
    BackKey m_BackKey;
    eButton m_Button = eButton::None;
    bool m_InitForm = false;
};
class EquipmentCharaChangeConfWindowForm : public EquipConfWindowForm {
public:
    ENUM(eText, GUIDE, TITLE);
    void SetRootLayout(ResBase* res) override { m_ResBase = As<EquipmentCharaChangeConfWindowRes>(res); }
    Ref<MenuStackEquipmentCharaChangeConfWindow> m_Stack;

private:
    EquipConfWindowRes* Res() const override { return m_ResBase; }
    const char* Layer() const override { return "root_c_win_equ_ch_set_c_win_equ_ch"; }
    void Fill(GameUiObject& window) override;
    Ref<EquipmentCharaChangeConfWindowRes> m_ResBase;
};
class EquipChangeConfWindowForm : public EquipConfWindowForm {
public:
    ENUM(eText, GUIDE, EQUIP_TEXT);
    void SetRootLayout(ResBase* res) override { m_ResBase = As<EquipChangeConfWindowRes>(res); }
    Ref<MenuStackEquipChangeConfWindow> m_Stack;
    // An effect of the piece to put on, with how much it gains.
    static std::string EffectText(const class OwnerEquip& next, const OwnerEquip* now, int32_t effect);

private:
    EquipConfWindowRes* Res() const override { return m_ResBase; }
    const char* Layer() const override { return "root_c_win_equ_set_c_win_equ"; }
    void Fill(GameUiObject& window) override;
    Ref<EquipChangeConfWindowRes> m_ResBase;
};

// The piece that `m_CharaDbid1` is to get is worn by `m_CharaDbid2`.
class MenuStackEquipmentCharaChangeConfWindow : public MenuStackBase {
public:
    void MenuInsert() override;
    std::function<void(bool isDecide)> RetrunFunc;
    int64_t m_CharaDbid1 = 0, m_CharaDbid2 = 0;
};
class MenuStackEquipChangeConfWindow : public MenuStackBase {
public:
    void MenuInsert() override;
    std::function<void(bool isDecide)> RetrunFunc;
    int64_t m_EquipId = 0, m_NowEquipId = 0;  // to put on, and worn now
};

template <class Stack, class Res, class Form>
class EquipConfWindowMenu : public EquipStepMenu {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT, FINISH, NUM);
    void ResInsert() override {
        m_ResBase = ResCreate<Res>();
        EquipStepMenu::ResInsert();
    }
    void FormInsert() override {
        m_FormBase = FormCreate<Form>();
        m_FormBase->SetResBase(m_ResBase);
        m_FormBase->m_Stack = m_Stack;
        m_StepMainReq = eStepMain::INIT_START;
    }
    Ref<Stack> m_Stack;

private:
    void ContStep() override;
    Ptr<Res> m_ResBase;
    Ptr<Form> m_FormBase;
};
using MenuEquipmentCharaChengeConfWindow =
    EquipConfWindowMenu<MenuStackEquipmentCharaChangeConfWindow, EquipmentCharaChangeConfWindowRes,
                        EquipmentCharaChangeConfWindowForm>;
using MenuEquipChangeConfWindow =
    EquipConfWindowMenu<MenuStackEquipChangeConfWindow, EquipChangeConfWindowRes, EquipChangeConfWindowForm>;
