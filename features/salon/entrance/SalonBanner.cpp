#include "features/salon/entrance/SalonBanner.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "game/GameUpdate.h"
#include "net/BannerPlace.h"
#include "ui/GameUiObject.h"

void SalonBanner::Init(GameUiObject& layout, const std::vector<BannerList>& banners) {
    if (auto* frame = layout.Root()->FindBelow("set_home_banner_s_01 (AbsoluteLayout)"))
        for (auto* image : frame->GetAllBelow<RawImageEx>())
            if (image->ObjectName() == "layer (ImageView)") m_BannerUiArray.push_back(image);
    for (auto& banner : banners)
        if (banner.displayFlg == eBannerPlace::SALON)
            ComImageLoad::SetRequest(banner.imageFileName, m_Scope.Bind([this, banner](const TexturePtr& picture) {
                if (picture) m_BannerImageList.push_back({banner, picture});
            }));
}

const BannerList* SalonBanner::Shown() const {
    return m_BannerId >= 0 && m_BannerId < int32_t(m_BannerImageList.size())
               ? &m_BannerImageList[size_t(m_BannerId)].banner
               : nullptr;
}

void SalonBanner::Update() {
    constexpr float SPEED = 0.5f;  // banners a second
    if (m_BannerImageList.empty()) return;
    if (m_BannerId != ToInt(m_BannerTimer)) {
        m_BannerId = ToInt(m_BannerTimer);
        for (auto& image : m_BannerUiArray)
            if (image) {
                image->SetTexture(m_BannerImageList[size_t(m_BannerId)].texture);
                image->SetUvRect({0, 0, 1, 1});
            }
        m_BannerDisp(true);
    }
    const float last = static_cast<float>(m_BannerImageList.size() - 1);
    m_BannerTimer = std::min(m_BannerTimer + SPEED * GameUpdate::GetFrameSec(), last);
}
