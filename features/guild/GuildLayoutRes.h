#pragma once
#include "ui/home/HomeResBase.h"

// Copies of one layout that a screen waits for: ResCreate<GuildListLayoutRes>()->Setup(path, 12). Whoever shows one
// gives it its canvas.
class GuildListLayoutRes : public HomeResBase {
public:
    Ptr<GuildListLayoutRes> Setup(std::string path, int32_t count, bool raycast = false) {
        m_Path = std::move(path), m_Count = count, m_Raycast = raycast;
        return this;
    }
    void ContLoad() override {
        while (std::ssize(m_UiObject) < m_Count) m_UiObject.push_back(CreateUI(m_Path, eCanvasType::NONE, m_Raycast));
    }
    void Destroy() override {
        HomeResBase::Destroy();
        m_UiObject.clear();
    }
    const std::vector<Ptr<GameUiObject>>& UiObject() const { return m_UiObject; }

protected:
    std::vector<Ptr<GameUiObject>> m_UiObject;

private:
    std::string m_Path;
    int32_t m_Count = 0;
    bool m_Raycast = false;
};

// One of them.
class GuildLayoutRes : public GuildListLayoutRes {
public:
    Ptr<GuildLayoutRes> Setup(std::string path, bool raycast) {
        GuildListLayoutRes::Setup(std::move(path), 1, raycast);
        return this;
    }
    GameUiObject* UiObject() const { return m_UiObject.empty() ? nullptr : m_UiObject[0].Get(); }
};
