#pragma once
#include "data/Records.h"
#include "framework/screen/MenuStackBase.h"
#include "story/TutoPictureLayoutMenu.h"

// A window that explains something in pictures, page by page, pushed over the current screen:
//     MenuMan::MenuStackPush(New<MenuTutoPictureStack>(pictures, UrlDefine::eUrlType::HELP_GVG));
class MenuTutoPictureStack : public MenuStackBase {
public:
    using Texts = std::vector<std::string>;
    using OnClick = TutoPictureLayoutMenu::UserButtonOnClick;
    explicit MenuTutoPictureStack(Texts texture_path, std::string detail_url = {});
    MenuTutoPictureStack(Texts texture_path, int32_t url_type);
    // Pages that lead to where each banner leads.
    explicit MenuTutoPictureStack(std::vector<BannerList> banner_list);
    MenuTutoPictureStack(Texts texture_path, std::string btn_name_l, std::string btn_name_r, OnClick on_click);
    MenuTutoPictureStack(Texts texture_path, int32_t url_type, OnClick on_click);  // with a special button
    void MenuInsert() override;

    Texts m_TextureList;
    std::vector<BannerList> m_TranList;
    std::string m_DetailUrl;
    bool m_BrowseFlg = false;
    std::string m_UserBtnNameLeft, m_UserBtnNameRight;
    OnClick m_UserBtnOnClick;
    bool m_SpecialConfirmFlag = false;
};
