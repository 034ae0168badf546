#pragma once
#include "engine/base/Math.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollListBase.h"

class BoostDtlForm;

// A part of a kind of quests as a button in a list that scrolls sideways.
class QuestSelectTabForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, IDLE);
    struct sTabInfo {
        std::string TexSliceName;  // its label
        int32_t index = 0;
        bool onFlg = false, boostFlg = false;
    };
    QuestSelectTabForm() { JobAdd(&QuestSelectTabForm::JobExec); }
    Ptr<QuestSelectTabForm> Setup(Ptr<GameUiObject> obj);
    void SetBoostDtlForm(Ptr<BoostDtlForm> form) { m_BoostDtlForm = std::move(form); }
    void InfoUpdate(const sTabInfo& info);
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObj; }
    Vec2 Size() const { return m_Size; }
    std::function<void(int32_t index)> SelectTab;

private:
    void JobExec();
    void SetSelected(bool selected);
    void Pressed(eUiBtnType type);
    Ptr<GameUiObject> m_UiObj;
    Ptr<BoostDtlForm> m_BoostDtlForm;
    MODE m_Mode = MODE::INIT;
    Vec2 m_Size;
    sTabInfo m_TabInfo;
};

class QuestPartTabPanelCell : public UiScrollCell {
public:
    struct QuestTabArgument {
        std::function<QuestSelectTabForm*()> TabPanelForm;  // the next free one
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override { m_Form = nullptr, m_UiObject = nullptr; }
    Vec2 GetSize() override { return m_Form ? m_Form->Size() : Vec2(); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
              float offsetY) override;  // a const sTabInfo*

private:
    Ref<QuestSelectTabForm> m_Form;
};
