#include <algorithm>

#include "assets/GameSound.h"
#include "engine/scene/SceneObject.h"
#include "features/home/HomeLayoutRootForm.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"

// --- The strip: panel 0 goes out while panel 1 comes in

void HomeLayoutRootForm::SetBannerImage(int32_t panel, const HomeBanner& data) {
    data.ShowOn(*m_HomeLayout->m_BannerPanel[size_t(panel)], "sub_home_banner_panel_set_home_banner_panel_lock",
                {2467, 2629, 5515});
}

void HomeLayoutRootForm::InitBannerAnim() {
    const auto images = m_HomeLayout->BannerImageList();
    if (images.empty()) return;
    m_HomeLayout->m_BannerList->SetInOutAnimReq("e_00", "e_00");
    m_HomeLayout->m_BannerList->Root()->SetLastSibling();
    SetBannerImage(0, images.back());
    SetBannerImage(1, images.front());
}

void HomeLayoutRootForm::CheckBanner() {
    const auto images = m_HomeLayout->BannerImageList();
    if (m_BannerTapFlag || images.size() < 2) return;
    m_AnimBannerCount -= GameUpdate::GetFrameSec();
    if (m_AnimBannerCount <= 0) ShowNextBanner(images, "s_00", "e_00");
}

void HomeLayoutRootForm::ShowNextBanner(const std::vector<HomeBanner>& images, const char* from, const char* to) {
    const auto count = static_cast<int32_t>(images.size());
    const int32_t before = std::min(m_BannerAnimPrevIndex, count - 1),
                  next = m_BannerAnimIndex < count ? m_BannerAnimIndex : 0;
    m_HomeLayout->m_BannerList->SetInOutAnimReq(from, to);
    SetBannerImage(0, images[size_t(before)]);
    SetBannerImage(1, images[size_t(next)]);
    m_BannerAnimPrevIndex = next;
    m_BannerAnimIndex = (next + 1) % count;
    m_AnimBannerCount = WAIT_BANNAR_ANIM_SEC;
}

void HomeLayoutRootForm::SwipeBanner() {
    using Swipe = ComInput::eSwipeState;
    const auto images = m_HomeLayout->BannerImageList();
    if (m_BannerSwipeFlag || images.size() < 2) return;
    const auto swipe = ComInput::Instance()->ChkSwipe(ComInput::eDirection::HORIZONAL);
    m_BannerTapFlag = swipe != Swipe::NO_TOUCH;
    if (swipe == Swipe::RIGHT) {  // back: the same way in reverse
        const auto count = static_cast<int32_t>(images.size());
        const int32_t shown = std::min(m_BannerAnimPrevIndex, count - 1), before = (shown + count - 1) % count;
        m_HomeLayout->m_BannerList->SetInOutAnimReq("e_00", "s_00");
        SetBannerImage(0, images[size_t(before)]);
        SetBannerImage(1, images[size_t(shown)]);
        m_BannerAnimPrevIndex = before, m_BannerAnimIndex = shown;
        m_AnimBannerCount = WAIT_BANNAR_ANIM_SEC;
    } else if (swipe == Swipe::LEFT) {
        ShowNextBanner(images, "s_00", "e_00");
    } else {
        return;
    }
    m_BannerSwipeFlag = true;
    GameSound::Instance()->PlaySeSys(eSeSys::BANNER_SLIDE);
}

// --- The list of all banners, and the board over the town

void HomeLayoutRootForm::CallbackBannerCell(int32_t id) {
    const auto banners = m_HomeLayout->NetBannerDataList();
    if (auto found = std::ranges::find(banners, id, &BannerList::bannerId); found != banners.end())
        UtilGame::BannerTransition(*found);
}

void HomeLayoutRootForm::CallbackBannerListLayoutAnimEnd(int32_t type) {
    if (type != Type::Btn00 && type != Type::Scr) return;
    m_BannerBackKey.Clear();
    for (auto& layout : m_HomeLayout->m_BannerListLayout)
        if (layout) layout->SetActive(false);
    Corner(Root::BANNER).SetLayerDisp("root_home_set_home_banner", true);
    if (auto* open = Button(Root::BANNER, Type::Btn12)) open->SetVisible(true);
    SetHomeLayoutRaycast(true);
    for (auto& icon : m_HomeLayout->m_miniMapIcon) icon->SetButtonTouchEnableTempRecover();
}

void HomeLayoutRootForm::CallbackTownBannerAnimEnd(int32_t type) {
    if (type != Type::Btn13 || !m_TownBanner) return;
    UtilGame::BannerTransition(*m_TownBanner, [board = m_HomeLayout->m_TownBanner] { board->SetInOutAnimOutReq(); });
}
