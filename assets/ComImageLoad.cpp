#include "assets/ComImageLoad.h"

#include "assets/ComNetFile.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"
#include "framework/screen/ErrorPage.h"
#include "net/GameAddress.h"

namespace {
class LateTexture : public Texture {
public:
    LateTexture() : Texture(1, 1) { Show(Error()); }
    void Show(const TexturePtr& picture) {
        m_Shown = picture;
        m_Name = picture->m_Name, m_Width = picture->Width(), m_Height = picture->Height();
    }
    std::vector<Color32> Pixels() const override { return m_Shown->Pixels(); }
    void Prepare() override { m_Shown->Prepare(); }
    uint32_t Upload() override { return m_Shown->Upload(); }

private:
    TexturePtr m_Shown;
};
}  // namespace

ComImageLoad::ComImageLoad() {
    if (!m_Instance) m_Instance = this;
}
ComImageLoad::~ComImageLoad() = default;

Ptr<ComImageLoad::sAccessData> ComImageLoad::SetRequest(const std::string& file_name, CallBack call_back, int32_t id) {
    ComImageLoad* my = m_Instance;
    auto data = New<sAccessData>();
    data->task_id = id;
    data->act = std::move(call_back);
    data->asked = Clock::GameSeconds();
    data->image_url = Contains(file_name, "Banner") ? GameAddress::GetDataAddress() + file_name
                                                    : GameAddress::GetDataServerAddress(0) + FILE_NAME + file_name;
    if (!my) return data;  // the program ends
    my->m_RequestList.push_back(data);
    auto kept = my->m_TextureCache.find(data->image_url);
    if (m_IsImageCache && kept != my->m_TextureCache.end()) {
        data->cache_texture = kept->second.texture;
        return data;
    }
    data->waits = !my->MayBegin();
    if (!data->waits) my->Begin(*data);
    return data;
}

TexturePtr ComImageLoad::Picture(const std::string& file_name) {
    auto late = std::make_shared<LateTexture>();
    SetRequest(file_name, [wanted = std::weak_ptr(late)](const TexturePtr& picture) {
        if (auto shown = wanted.lock(); shown && picture) shown->Show(picture);
    });
    return late;
}

// A screen may ask for dozens at once, and each that lies on the disk takes its time.
bool ComImageLoad::MayBegin() {
    constexpr int64_t PIXELS_A_FRAME = 300'000;
    if (std::exchange(m_BeginFrame, Clock::FrameCount()) != Clock::FrameCount()) m_BegunPixels = 0;
    return m_BegunPixels < PIXELS_A_FRAME;
}
void ComImageLoad::Begin(sAccessData& data) {
    constexpr int64_t AT_LEAST = 100'000;
    data.waits = false;
    for (auto& other : m_RequestList)
        if (other->com && other->image_url == data.image_url) {  // many parts of a screen show the same
            data.request = other->request, data.com = other->com;
            return;
        }
    data.request = std::make_shared<TextureDownloadFile>();
    data.com = New<ComNetFile>(data.request, data.image_url);
    const Vec2 size = data.request->mTextureData ? data.request->mTextureData->Size() : Vec2();
    m_BegunPixels += std::max(int64_t(size.x * size.y), AT_LEAST);
    data.com->ShowGauge();
}

Ptr<ComImageLoad::sAccessData> ComImageLoad::GetRequest(int32_t id) {
    if (m_Instance)
        for (auto& data : m_Instance->m_RequestList)
            if (data->task_id == id) return data;
    return {};
}

bool ComImageLoad::RemoveRequest(int32_t id) {
    auto data = GetRequest(id);
    return data && std::erase(m_Instance->m_RequestList, data);
}

int32_t ComImageLoad::GetRequestNum() {
    return m_Instance ? static_cast<int32_t>(m_Instance->m_RequestList.size()) : 0;
}

bool ComImageLoad::IsAccess(double longest) {
    return m_Instance && std::ranges::any_of(m_Instance->m_RequestList, [=, now = Clock::GameSeconds()](auto& data) {
               return now - data->asked < longest;
           });
}

void ComImageLoad::Reset(bool enable_cache) {
    m_IsImageCache = enable_cache;
    if (m_Instance) m_Instance->m_TextureCache.clear();
}

void ComImageLoad::DestroyImageTexture(TexturePtr& texture) {
    if (!m_IsImageCache) texture.reset();
}

void ComImageLoad::Update() {
    // Callbacks make and remove requests.
    auto pending = m_RequestList;
    for (auto& data : pending) {
        if (data->waits && MayBegin()) Begin(*data);
        if (data->waits || (data->com && data->com->GetProgress() < 1)) continue;
        if (!std::erase(m_RequestList, data)) continue;
        TexturePtr texture = data->com ? data->request->mTextureData : data->cache_texture;
        // A picture that could not be had may be there the next time.
        if (!data->com || !data->request->mIsErrorTexture) Keep(data->image_url, data->com ? texture : nullptr);
        if (data->act) data->act(texture);
    }
    if (ErrorPage::ChkErrorAccess()) m_RequestList.clear();
}

// Notes the use, and keeps a texture that has just come.
void ComImageLoad::Keep(const std::string& url, const TexturePtr& texture) {
    if (!m_IsImageCache) return;
    if (auto kept = m_TextureCache.find(url); kept != m_TextureCache.end()) {
        kept->second.last_access = m_AccessCount;
    } else if (texture) {
        CacheRestore();
        m_TextureCache[url] = {url, texture, m_AccessCount};
    }
    ++m_AccessCount;
}

// Lets the pictures go that were not used for longest, until the rest fits.
void ComImageLoad::CacheRestore() {
    auto pixels = [](auto& entry) { return int64_t(entry.texture->Width()) * entry.texture->Height(); };
    std::vector<CacheTexture> entries;
    int64_t sum = 0;
    for (auto& [url, entry] : m_TextureCache) entries.push_back(entry), sum += pixels(entry);
    std::ranges::stable_sort(entries, {}, &CacheTexture::last_access);
    for (auto& entry : entries) {
        if (sum <= MAX_CACHE_PIXEL) break;
        m_TextureCache.erase(entry.url);
        sum -= pixels(entry);
    }
}

void ComImageLoad::SetRelease() {
    m_RequestList.clear();
    m_Instance = nullptr;
}
