#pragma once
#include "framework/screen/MenuStackBase.h"

class SceneObject;

// Stands in for a screen that does not exist yet: a plain panel with its name.
class PlainStack : public MenuStackBase {
public:
    explicit PlainStack(std::string name) : m_Name(std::move(name)) {}
    void MenuInsert() override;

private:
    std::string m_Name;
};

class PlainMenu : public MenuBase {
public:
    void FormInsert() override;
    void Destroy() override;
    bool IsFinish() override { return true; }
    std::string m_Text;

private:
    Ref<SceneObject> m_Panel;
};
