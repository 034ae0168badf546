#pragma once
#include "data/Records.h"

class Texture;

// A picture from the server that screens share, loaded once.
class DiruzorOrizivImageLoader : public Object {
public:
    void Load(const std::string& fileName);
    bool IsLoaded() const;  // or nobody waits for it any more
    template <class Loaders>
    static bool IsLoadedArray(const Loaders& loaders) {
        for (auto& loader : loaders)
            if (loader && !loader->IsLoaded()) return false;
        return true;
    }
    void Destroy() { m_Texture = nullptr; }
    const std::shared_ptr<Texture>& texture() const { return m_Texture; }

private:
    std::shared_ptr<Texture> m_Texture;
};

// A banner with its picture.
class DiruzorOrizivBannerInfo : public DiruzorOrizivImageLoader {
public:
    explicit DiruzorOrizivBannerInfo(BannerList banner) : m_BannerList(std::move(banner)) {}
    void Load() { DiruzorOrizivImageLoader::Load(m_BannerList.imageFileName); }
    const BannerList& bannerList() const { return m_BannerList; }

private:
    const BannerList m_BannerList;
};
