#pragma once
#include "data/Records.h"
#include "engine/base/DateTime.h"

class GameUiObject;
class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// An announcement with its picture, as the home screen and the menu bar show it.
struct HomeBanner {
    HomeBanner() = default;
    HomeBanner(const BannerList& banner, TexturePtr image);
    // `lock` is the layer over one whose event has ended.
    void ShowOn(GameUiObject& panel, const char* lock, std::initializer_list<int32_t> silent) const;
    // What a banner says below its picture.
    static std::string NoteOf(bool over, int32_t bannerId, int32_t tranType, std::initializer_list<int32_t> silent);
    static std::string Until(DateTime end);
    static bool IsPast(DateTime end);  // an announcement without a date has no end

    int32_t m_BannerId = 0;
    TexturePtr m_Image;
    DateTime m_EndDate, m_LimitDate,
        m_ActiveDate;  // shown as the end, when at all; locked from then on; gone from then on
    int32_t m_TranType = 0;
};
