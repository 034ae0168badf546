#include "features/home/HomeBannerWindow.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "engine/base/Late.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"

HomeBannerWindow::HomeBannerWindow(Ref<HomeLayoutRootRes> layouts, Ref<MenuButton> buttons,
                                   std::function<void()> closed)
    : m_HomeLayout(layouts),
      m_MenuButton(buttons),
      m_Closed(std::move(closed)),
      m_ScrollBannerList(layouts->NetBannerDataList()) {
    m_HomeLayout->CreateBannerListLayout();
    for (auto& banner : m_ScrollBannerList)
        if (m_BannerImageCache.try_emplace(banner.imageFileName).second)
            ComImageLoad::SetRequest(banner.imageFileName,
                                     Late(this, [this, name = banner.imageFileName](const TexturePtr& image) {
                                         m_BannerImageCache[name] = image;
                                         if (m_Step == eListStep::END) m_HomeLayout->m_UiScrollList->ForceUpdateCells();
                                     }));
    m_HomeLayout->m_UiScrollList->Initialize<BannerListCell>(
        LIST_BANNER_MAX, 1, 0, 0, 0, 0, static_cast<const BannerListCell::ImageCache*>(&m_BannerImageCache));
}

void HomeBannerWindow::Open() {
    m_BackKey.Set(Late(this, [this] {
        if (m_Step != eListStep::LOAD) Close();
    }));
    ShowCorner(false);
    if (m_Step == eListStep::LOAD) return;
    for (auto& layout : m_HomeLayout->m_BannerListLayout) layout->SetActive(true);
    auto banners = m_HomeLayout->NetBannerDataList();
    if (banners.size() != m_ScrollBannerList.size())
        m_ScrollBannerList = std::move(banners), m_Step = eListStep::SET_ITEM;
}

void HomeBannerWindow::ContMain() {
    auto& list = *m_HomeLayout->m_UiScrollList;
    auto& layouts = m_HomeLayout->m_BannerListLayout;
    if (m_Step == eListStep::LOAD) {
        if (!layouts[1]->ChkInitLayout() || !list.ContLoadMain()) return;
        for (auto& layout : layouts) {
            m_MenuButton->AddButton(layout, {}, Late(this, &HomeBannerWindow::Pressed), {});
            layout->SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
        }
        for (auto* closes : {layouts[1]->GetButton(eUiBtnType::Btn00), layouts[0]->GetButton(eUiBtnType::Scr)})
            if (closes) closes->SetOnClickSeReq(eSeSys::CLOSE);
        m_Step = eListStep::SET_ITEM;
    }
    if (m_Step != eListStep::SET_ITEM) return;
    list.SetItemList(
        static_cast<int32_t>(m_ScrollBannerList.size()),
        [this](int32_t i) -> ScrollValue { return static_cast<const BannerList*>(&m_ScrollBannerList[size_t(i)]); },
        true);
    list.SetOnClickEevnt(
        [this](const ScrollValue& id) { CallbackBannerCellAnimEnd(id.Get<int32_t>() ? *id.Get<int32_t>() : -1); });
    m_Step = eListStep::END;
}

void HomeBannerWindow::Pressed(eUiBtnType type) {
    if (type == eUiBtnType::Btn00 || type == eUiBtnType::Scr) Close();
}

void HomeBannerWindow::Close() {
    m_BackKey.Clear();
    for (auto& layout : m_HomeLayout->m_BannerListLayout) layout->SetActive(false);
    ShowCorner(true);
    m_Closed();
}

void HomeBannerWindow::ShowCorner(bool shown) {
    auto& corner = *m_HomeLayout->m_RootHomeLayout[HomeLayoutRootRes::eRoot::BANNER];
    corner.SetLayerDisp("root_home_set_home_banner", shown);
    corner.SetButtonVisible(eUiBtnType::Btn12, shown);
}

void HomeBannerWindow::CallbackBannerCellAnimEnd(int32_t id) {
    const auto banners = m_HomeLayout->NetBannerDataList();
    if (auto found = std::ranges::find(banners, id, &BannerList::bannerId); found != banners.end())
        UtilGame::BannerTransition(*found);
}
