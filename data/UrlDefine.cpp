#include "data/UrlDefine.h"

#include <array>

namespace {
struct Page {
    std::string url, appleUrl;
    bool browser = false;
};
std::array<Page, UrlDefine::eUrlType::NUM>& Pages() {
    static std::array<Page, UrlDefine::eUrlType::NUM> pages;
    static bool made = false;
    if (!made) {
        made = true;
        UrlDefine::SetHosts("https://localhost", "https://localhost", "https://localhost/0review0review0revie");
    }
    return pages;
}
bool IsPage(int32_t type) { return type >= 0 && type < UrlDefine::eUrlType::NUM; }
}  // namespace

void UrlDefine::SetHosts(const std::string& site, const std::string& maker, const std::string& review) {
#define URL(Name, Path) Path,
    static constexpr const char* paths[] = {WEB_PAGES(URL)};
#undef URL
    auto& pages = Pages();
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string path = paths[i];
        const bool makers = i == eUrlType::PRIVACY_POLICY;
        pages[i].url = (makers ? maker : site) + path;
        pages[i].appleUrl = makers                         ? maker + path
                            : i == eUrlType::OFFICIAL_SITE ? review + "/web/"
                            : path.starts_with("/client/") ? review + path
                                                           : review + "/client" + path;
    }
}
std::string UrlDefine::GetUrl(int32_t type) { return IsPage(type) ? Pages()[type].url : ""; }
bool UrlDefine::GetBrowserFlg(int32_t type) { return IsPage(type) && Pages()[type].browser; }
void UrlDefine::SetUrl(int32_t type, std::string url, bool flg) {
    if (IsPage(type)) Pages()[type].url = std::move(url), Pages()[type].browser = flg;
}
