#pragma once
#include "engine/base/Number.h"
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

// Marks on a guild's layouts, each on a layout of its own that is loaded when it is needed:
//     m_Badge = AsNeededCreate<GuildBadgeAsNeeded>()->Setup("Layout/c_parts/sub_c_parts_notice_layout_root");
//     m_Mark = FormCreate<GuildNewBadgeForm>()->Setup(m_Badge->Res()->UiObject());
//     m_Mark->SetNewNum(3);

class GuildBadgeLayoutRes : public ResBase {
public:
    Ptr<GuildBadgeLayoutRes> Setup(const std::string& path) {
        m_UiObject = GameUiObject::Create(path, GameUiObject::eCanvasType::NONE);
        return this;
    }
    bool IsReady() override { return m_UiObject; }
    void Destroy() override {
        ResBase::Destroy();
        if (auto badge = std::exchange(m_UiObject, nullptr)) badge->SetRelease();
    }
    GameUiObject* UiObject() const { return m_UiObject; }

private:
    Ptr<GameUiObject> m_UiObject;
};

class GuildBadgeAsNeeded : public AsNeededBase {
public:
    Ptr<GuildBadgeAsNeeded> Setup(const std::string& path) {
        m_LayoutRes = ResCreate<GuildBadgeLayoutRes>()->Setup(path);
        return this;
    }
    GuildBadgeLayoutRes* Res() const { return m_LayoutRes; }

private:
    Ptr<GuildBadgeLayoutRes> m_LayoutRes;
};

// A "!", there as long as there is something to count.
class GuildExclamationBadgeForm : public FormBase {
public:
    Ptr<GuildExclamationBadgeForm> Setup(GameUiObject* obj) {
        m_UiObject = obj;
        obj->SetText(0, "!");
        return this;
    }
    GameUiObject* UiObject() const { return m_UiObject; }
    bool IsReady() const { return m_UiObject && m_UiObject->ChkInitLayout(); }
    void SetNum(int32_t num) { m_UiObject->SetActive(num > 0); }

private:
    Ref<GameUiObject> m_UiObject;
};

// How many there are.
class GuildNewBadgeForm : public FormBase {
public:
    static constexpr int32_t NUM_MAX = 99;
    Ptr<GuildNewBadgeForm> Setup(GameUiObject* obj) {
        m_UiObject = obj;
        return this;
    }
    GameUiObject* UiObject() const { return m_UiObject; }
    bool IsReady() const { return m_UiObject && m_UiObject->ChkInitLayout(); }
    void SetNewNum(int32_t newNum) {
        m_UiObject->SetText(0, newNum > NUM_MAX ? ToText(NUM_MAX) + "+" : ToText(newNum));
        m_UiObject->SetActive(newNum > 0);
    }

private:
    Ref<GameUiObject> m_UiObject;
};
