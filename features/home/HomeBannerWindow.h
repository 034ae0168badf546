#pragma once
#include "features/home/HomeLayoutRootRes.h"
#include "game/BackKey.h"

class MenuButton;

// The window that lists all banners, over the home screen's corner with the strip of them. Made when it is first
// opened.
class HomeBannerWindow : public Object {
public:
    ENUM(eListStep, NONE, LOAD, SET_ITEM, END);
    static constexpr int32_t LIST_BANNER_MAX = 10;

    HomeBannerWindow(Ref<HomeLayoutRootRes> layouts, Ref<MenuButton> buttons, std::function<void()> closed);
    void Open();
    void ContMain();

private:
    void Pressed(eUiBtnType type);
    void Close();
    void ShowCorner(bool shown);
    void CallbackBannerCellAnimEnd(int32_t id);

    Ref<HomeLayoutRootRes> m_HomeLayout;
    Ref<MenuButton> m_MenuButton;
    std::function<void()> m_Closed;
    BackKey m_BackKey;
    eListStep m_Step = eListStep::LOAD;
    BannerListCell::ImageCache m_BannerImageCache;
    std::vector<BannerList> m_ScrollBannerList;
};
