#include "story/MenuTutoPictureStack.h"

#include "data/UrlDefine.h"

MenuTutoPictureStack::MenuTutoPictureStack(Texts texture_path, std::string detail_url)
    : m_TextureList(std::move(texture_path)), m_DetailUrl(std::move(detail_url)) {}
MenuTutoPictureStack::MenuTutoPictureStack(Texts texture_path, int32_t url_type)
    : MenuTutoPictureStack(std::move(texture_path), UrlDefine::GetUrl(url_type)) {
    m_BrowseFlg = UrlDefine::GetBrowserFlg(url_type);
}
MenuTutoPictureStack::MenuTutoPictureStack(std::vector<BannerList> banner_list) : m_TranList(std::move(banner_list)) {
    for (auto& banner : m_TranList) m_TextureList.push_back(banner.imageFileName);
}
MenuTutoPictureStack::MenuTutoPictureStack(Texts texture_path, std::string btn_name_l, std::string btn_name_r,
                                           OnClick on_click)
    : m_TextureList(std::move(texture_path)),
      m_UserBtnNameLeft(std::move(btn_name_l)),
      m_UserBtnNameRight(std::move(btn_name_r)),
      m_UserBtnOnClick(std::move(on_click)) {}
MenuTutoPictureStack::MenuTutoPictureStack(Texts texture_path, int32_t url_type, OnClick on_click)
    : MenuTutoPictureStack(std::move(texture_path), url_type) {
    m_UserBtnOnClick = std::move(on_click);
    m_SpecialConfirmFlag = true;
}

void MenuTutoPictureStack::MenuInsert() {
    auto menu = MenuCreate<TutoPictureLayoutMenu>();
    menu->SetTextureList(m_TextureList);
    menu->SetDetailUrl(m_DetailUrl, m_BrowseFlg);
    menu->SetTranList(m_TranList);
    if (m_SpecialConfirmFlag)
        menu->SetSpecialConfirmButton(m_UserBtnOnClick);
    else
        menu->SetUserButton(m_UserBtnNameLeft, m_UserBtnNameRight, m_UserBtnOnClick);
}
