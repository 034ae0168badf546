#pragma once
#include <array>

#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;
class GameUiSpine;
class ModSpine;

// What stands around the shop's lists, and its clerk.
class ShopTopLayoutRes : public HomeResBase {
public:
    ENUM(eRootLayout, BG, BUTTON_BG, BUTTON, SCROLL, OBI, ITEM, TAB, REMAINING_DATE, NUM);
    ENUM(eBGLayout, BG, OBI, NUM);
    using UiObjects = std::array<Ptr<GameUiObject>, eRootLayout::NUM>;

    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    UiObjects m_UiObject;
    std::array<Ptr<GameUiObject>, eBGLayout::NUM> m_BgObj;
    Ptr<GameUiSpine> m_SpineChara;

private:
    bool m_SpineReady = false;
};

// The layout of one of the shop's windows.
class ShopLayoutRes : public HomeResBase {
public:
    Ptr<ShopLayoutRes> Setup(const std::string& path);
    bool IsResReady() override { return m_UiObject && m_UiObject->ChkInitLayout(); }
    Ptr<GameUiObject> m_UiObject;
};

// A character whose model ships with the game.
class ShopSpineRes : public ResBase {
public:
    ~ShopSpineRes() override;
    Ptr<ShopSpineRes> Setup(const std::string& path);
    bool IsReady() override;  // and no picture is on its way
    void Destroy() override;
    ModSpine* SpineObj() const { return m_ModSpineChara; }

private:
    Ref<ModSpine> m_ModSpineChara;
};

// The panels that a list's cells borrow, each with the cards that it may show.
class ShopPanelRes : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    ShopPanelRes();
    ~ShopPanelRes() override;
    Ptr<ShopPanelRes> Setup(const std::string& path, int32_t panelNum);
    bool IsReady() override;
    void Destroy() override;

    std::vector<Ptr<GameUiObject>> m_UiObject;
    std::vector<Ptr<CardItemLayout>> m_ItemLayout;
    std::vector<Ptr<CardILayout>> m_UnitLayout;

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
};
