#pragma once
#include "data/Records.h"
#include "engine/base/Base.h"

class GameUiObject;
class RawImageEx;
class Texture;

// The salon's banners in their frame, one after the other; the last one stays.
class SalonBanner {
public:
    static constexpr const char* FRAME = "sw_set_m_guild_club_top_tl_set_home_banner_s_01";
    void Init(GameUiObject& layout, const std::vector<BannerList>& banners);
    void Update();                     // once a frame
    void Again() { m_BannerId = -1; }  // is drawn anew
    const BannerList* Shown() const;   // none while there is no picture
    std::function<void(bool shown)> m_BannerDisp;

private:
    struct Entry {
        BannerList banner;
        std::shared_ptr<Texture> texture;
    };
    std::vector<Entry> m_BannerImageList;  // in the order in which they arrive
    std::vector<Ref<RawImageEx>> m_BannerUiArray;
    int32_t m_BannerId = -1;
    float m_BannerTimer = 0;
    Scope m_Scope;  // of their loads
};
