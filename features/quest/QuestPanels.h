#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeResBase.h"

// The small panels of the quest start window, each with a layout of its own.
class QuestPanelRes : public HomeResBase {
public:
    QuestPanelRes* Setup(const std::string& path, int32_t objNum) {
        while (int32_t(m_UiObject.size()) < objNum) m_UiObject.push_back(CreateUI(path, eCanvasType::NONE));
        return this;
    }
    void Destroy() override {
        HomeResBase::Destroy();
        m_UiObject.clear();
    }
    const std::vector<Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }

protected:
    std::vector<Ptr<GameUiObject>> m_UiObject;
};
class QuestUnitRes : public QuestPanelRes {};
class QuestEquipRes : public QuestPanelRes {};
class QuestLimitPanelRes : public QuestPanelRes {  // shown by their forms
    void ContInit() override {
        for (auto& panel : m_UiObject) panel->SetActive(false);
    }
};

class QuestPanelForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE);
    QuestPanelForm() { JobAdd(&QuestPanelForm::JobExec); }
    void Destroy() override {
        FormBase::Destroy();
        m_Mode = MODE::IDLE;
    }
    void SetActive(bool active) override;
    GameUiObject* UiObject() const { return m_UiObj; }
    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;

protected:
    virtual void Bound() {}
    virtual void PanelInitLayout() = 0;

private:
    void JobExec();
};

// One member of the corps, or the helper: a button with a place for a card. It takes touches once it has been given a
// callback for them, even an empty one.
class QuestUnitForm : public QuestPanelForm {
public:
    QuestUnitForm* Setup(Ptr<GameUiObject> obj) {
        m_UiObj = std::move(obj);
        return this;
    }
    void SetCallBackBtnOnClickLayout(const UiButtonHandler& callback, int32_t id);
    void SetCallBackBtnAnimEndLayout(const UiButtonHandler& callback, int32_t id);
    void SetCallBackBtnUpdateLayout(const UiButtonHandler& callback, int32_t id);
    void SetBtnEnable(bool enable);
    bool m_BtnEnabled = false;

protected:
    void Bound() override;
    void PanelInitLayout() override;
};

// How many clears are left.
class QuestLimitPanelForm : public QuestPanelForm {
public:
    QuestLimitPanelForm* Setup(Ptr<GameUiObject> obj, int32_t limitCount) {
        m_UiObj = std::move(obj);
        m_LimitCount = limitCount;
        return this;
    }

protected:
    void PanelInitLayout() override;
    int32_t m_LimitCount = 0;
};

// One place for equipment.
class QuestEquipForm : public QuestPanelForm {
public:
    ENUM(eEquipKind, ATTACK, GURAD, SUPPORT, HIDDEN_SKILL);
    QuestEquipForm* Setup(Ptr<GameUiObject> obj) {
        m_UiObj = std::move(obj);
        return this;
    }
    void SizeAdjust();
    PROPERTY(eEquipKind, EquipKind, m_EquipKind)

protected:
    void Bound() override;
    void PanelInitLayout() override;
    eEquipKind m_EquipKind = eEquipKind::ATTACK;
};
