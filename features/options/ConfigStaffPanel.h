#pragma once
#include "features/options/ConfigPageForm.h"
#include "features/options/MenuConfig2Types.h"
#include "ui/UiScrollListBase.h"

class RawImageEx;

// One line of the staff roll.
class ConfigStaffPanelForm : public ConfigPageForm, public MenuConfig2Types {
public:
    ENUM(eText, Title00, Title01, Post, Name);
    Ptr<ConfigStaffPanelForm> Setup(GameUiObject* obj);
    void Destroy() override;
    PROPERTY(Vec2, PanelSize, m_PanelSize)
    void SetStaffRollData(sStaffRollData data) { m_StaffRollData = std::move(data); }
    void UpdateInfo(const sStaffRollData& data);

private:
    void InitLayout() override;
    void TextSetting();
    Vec2 m_PanelSize;
    sStaffRollData m_StaffRollData;
    Ref<RawImageEx> m_PanelLine;  // below the title of the whole roll
};

// Shows lines on one of the panels that the options screen owns.
class ConfigStaffPanelCell : public UiScrollCell {
public:
    using SetStaffPanelForm = std::function<Ptr<ConfigStaffPanelForm>()>;
    struct ConfigStaffArgument {
        SetStaffPanelForm StaffPanelForm;
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override;
    Vec2 GetSize() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ptr<ConfigStaffPanelForm> m_PanelObject;
};
