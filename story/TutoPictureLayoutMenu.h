#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "story/TutoPageDots.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class Texture;
struct BannerList;

struct TutoPictureTypes {
    static constexpr int32_t USER_BTN_LEFT = 0, USER_BTN_RIGHT = 1, USER_BTN_CENTER = 2;
    using UserButtonOnClick = std::function<bool(int32_t button)>;  // true: the window closes
    // One page's picture; without a texture it is blank.
    struct Page {
        bool arrived = false;
        std::shared_ptr<Texture> texture;
    };
    using Pages = std::shared_ptr<std::vector<Page>>;
};

class TutoPictureLayoutRes : public HomeResBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/tutorial/root_tutorial_02_layout_root";
    void ContLoad() override { m_RootLayout = CreateUI(LAYOUT_PATH, eCanvasType::NONE, true); }
    bool IsResReady() override { return HomeResBase::IsResReady(); }
    void Destroy() override;
    Ptr<GameUiObject> m_RootLayout;
};

class TutoPictureLayoutForm : public HomeForm<TutoPictureLayoutRes>, public TutoPictureTypes {
public:
    ENUM(eStep, FIRST_LOAD, WAIT, NEXT_PAGE, PREV_PAGE, RELEASE, END);

    void SetTextureList(Pages textures) { m_Texture = std::move(textures); }
    void SetDetailUrl(std::string url, bool flg);
    void SetTranList(std::vector<BannerList> list);
    void SetUserButton(std::string btn_name_l, std::string btn_name_r, UserButtonOnClick on_click);
    void SetSpecialConfirmButton(UserButtonOnClick on_click);
    void ReqClose() { m_ReqClose = true; }
    void Close();
    bool IsUserButtonMode() const { return m_UserBtnOnClick && !m_SpecialConfirmFlag; }
    void CallbackBtnClick(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& e);
    void CallbackAndroidBackBtn_PictureLayout();
    void ContWaitMain() override;

    using HomeForm::m_Res;
    BackKey m_BackKey;
    Pages m_Texture;
    TutoPageDots m_Dot;
    eStep m_Step = eStep::FIRST_LOAD, m_StepReq = eStep::WAIT;
    int32_t m_DispPanelIndex = 0;
    std::string m_DetailUrl;
    bool m_BrowseFlg = false;
    std::vector<BannerList> m_BannerList;
    std::string m_UserBtnNameLeft, m_UserBtnNameRight;
    UserButtonOnClick m_UserBtnOnClick;
    bool m_ReqClose = false, m_SpecialConfirmFlag = false;

private:
    int32_t PageNum() const { return m_Texture ? static_cast<int32_t>(m_Texture->size()) : 0; }
    void InitLayout();
    void InitButtons();
    void TurnPage(int32_t page);
    void OpenDetail();
    bool m_Shown = false;
};

class TutoPictureLayoutMenu : public MenuHomeBase, public TutoPictureTypes {
public:
    void SetTextureList(const std::vector<std::string>& paths);  // begins to fetch them
    void SetDetailUrl(std::string url, bool flg);
    void SetTranList(std::vector<BannerList> list);
    void SetUserButton(std::string btn_name_l, std::string btn_name_r, UserButtonOnClick on_click);
    void SetSpecialConfirmButton(UserButtonOnClick on_click);
    void Close();

    void ComInsert() override {}
    void ResInsert() override;
    void FormInsert() override;

private:
    std::vector<std::function<void(TutoPictureLayoutForm&)>> m_Settings;  // for the form, which comes later
    Pages m_Texture;
    Ptr<TutoPictureLayoutRes> m_Res;
    Ptr<TutoPictureLayoutForm> m_Form;
    bool m_ReqClose = false;
    Scope m_Scope;
};
