#pragma once
#include "features/options/ConfigLayoutFormTypes.h"
#include "framework/screen/ResBase.h"
#include "ui/GameUiObject.h"

// Loads the layouts of one part of the options.
class ConfigResBase : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    ConfigResBase() { JobAdd(&ConfigResBase::ResExec); }
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;

protected:
    using On = GameUiObject::eCanvasType;
    void Create(const std::string& path, int32_t count, On canvas);
    virtual void InitLayout() = 0;
    std::vector<Ptr<GameUiObject>> m_UiObject;

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
};

// The frame around the pages: the lower band with the tabs, the area of the pages, the upper band; and what lies
// behind.
class ConfigLayoutRes : public ConfigResBase {
public:
    ENUM(eLayoutAnchorPos, bc, fc, tc, NUM);
    Ptr<ConfigLayoutRes> Setup();
    GameUiObject& UiObject(int32_t part) const { return *m_UiObject[static_cast<size_t>(part)]; }

private:
    void InitLayout() override;
};

// The lines of the staff roll.
class ConfigLayoutListRes : public ConfigResBase {
public:
    Ptr<ConfigLayoutListRes> Setup(const std::string& path, int32_t createNum);
    const std::vector<Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }

private:
    void InitLayout() override;
};

// One page, which rests until it is shown.
class ConfigContentsRes : public ConfigResBase {
public:
    using eTabKind = ConfigLayoutFormTypes::eTabKind;
    Ptr<ConfigContentsRes> Setup(const std::string& path, eTabKind tabKind);
    Ptr<ConfigContentsRes> Setup(SceneObject* obj, eTabKind tabKind);
    GameUiObject* UiObject() const { return m_UiObject.empty() ? nullptr : m_UiObject[0].Get(); }

private:
    void InitLayout() override;
    eTabKind m_TabKind = eTabKind::VOLUME;
};

class ConfigGaugeRes : public ConfigResBase {
public:
    Ptr<ConfigGaugeRes> Setup(const std::string& path, int32_t gageMax);
    const std::vector<Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }

private:
    void InitLayout() override;
};
