#include <algorithm>

#include "assets/ComImageLoad.h"
#include "engine/scene/SceneObject.h"
#include "features/home/HomeBannerWindow.h"
#include "features/home/HomeLayoutRootForm.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"

// --- The strip

void HomeLayoutRootForm::SetBannerImage(int32_t panel, const HomeBanner& data) {
    data.ShowOn(*m_HomeLayout->m_BannerPanel[size_t(panel)], "sub_home_banner_panel_set_home_banner_panel_lock",
                {2467, 2629, 5515});
}

void HomeLayoutRootForm::InitBannerAnim() {
    auto& strip = m_HomeLayout->m_BannerList;
    m_HomeLayout->SetNoahBannerActive(true);  // the offer wall's comes last
    m_Banners.SetUp(strip, "sub_home_banner_home_banner_panel_00", [this](int32_t panel, int32_t index) {
        if (const auto images = m_HomeLayout->BannerImageList(); size_t(index) < images.size())
            SetBannerImage(panel, images[size_t(index)]);
    });
    strip->Root()->SetLastSibling();
}

// Begins with the last picture, and goes on without those that run out.
void HomeLayoutRootForm::CheckBanner() {
    const auto count = static_cast<int32_t>(m_HomeLayout->BannerImageList().size());
    if (count != m_Banners.Count() && !ComImageLoad::IsAccess()) m_Banners.SetCount(count);
    m_Banners.Update();
}

void HomeLayoutRootForm::TapBanner() {
    const auto images = m_HomeLayout->BannerImageList();
    const auto banners = m_HomeLayout->NetBannerDataList();
    const auto at = static_cast<size_t>(m_Banners.Shown());
    const auto found =
        std::ranges::find(banners, at < images.size() ? images[at].m_BannerId : -1, &BannerList::bannerId);
    if (found == banners.end()) return;
    // A page of the web or the notice of a closed way leaves the screen as it is.
    UtilGame::BannerTransition(*found, Late(this, [this, page = found->tranType == SceneHome::eSceneTranType::NOAR] {
        if (page) return;
        SetActive(false);
        m_BarsOff.Set(true);
        SetInOutHomeLayoutAnim(false, false);
    }));
}

// --- The list of all, and the board over the town

void HomeLayoutRootForm::OpenBannerWindow() {
    if (!m_BannerWindow)
        m_BannerWindow = New<HomeBannerWindow>(m_HomeLayout, m_MenuButton, Late(this, &HomeLayoutRootForm::FreeTouch));
    m_BannerWindow->Open();
}

void HomeLayoutRootForm::CallbackTownBannerAnimEnd(int32_t type) {
    if (type != Type::Btn13 || !m_TownBanner) return;
    UtilGame::BannerTransition(*m_TownBanner, [board = m_HomeLayout->m_TownBanner] { board->SetInOutAnimOutReq(); });
}
