#pragma once
#include <map>

#include "engine/base/Base.h"

class ComNetFile;
class Texture;
struct TextureDownloadFile;
using TexturePtr = std::shared_ptr<Texture>;

// Pictures from the server by file name: banners, panels and the like. The last ones can be kept in memory.
class ComImageLoad : public Object {
public:
    using CallBack = std::function<void(const TexturePtr&)>;
    struct sAccessData : Object {
        int32_t task_id = -1;
        Ptr<ComNetFile> com;  // none when the picture was kept
        std::shared_ptr<TextureDownloadFile> request;
        CallBack act;
        std::string image_url;
        TexturePtr cache_texture;
        bool waits = false;  // for its turn
        double asked = 0;
    };
    struct CacheTexture {
        std::string url;
        TexturePtr texture;
        int32_t last_access = 0;
    };
    static constexpr const char* FILE_NAME = "Image/";
    static constexpr int64_t MAX_CACHE_PIXEL = 2048 * 2048;

    ComImageLoad();
    ~ComImageLoad() override;
    static ComImageLoad* Instance() { return m_Instance; }
    static bool IsImageCache() { return m_IsImageCache; }

    // Calls back in a later frame. An `id` of one's own finds and cancels the request.
    static Ptr<sAccessData> SetRequest(const std::string& file_name, CallBack call_back, int32_t id = -1);
    // For whoever takes it only once: looks like a missing one until it has come.
    static TexturePtr Picture(const std::string& file_name);
    static Ptr<sAccessData> GetRequest(int32_t id);
    static bool RemoveRequest(int32_t id);
    static int32_t GetRequestNum();
    // Whether screens wait for pictures. One that takes longer than a moment comes when it comes; whoever takes them at
    // the beginning only is more patient.
    static constexpr double MOMENT = 2, PATIENCE = 5;  // seconds
    static bool IsAccess(double longest = MOMENT);
    static void Reset(bool enable_cache);
    static void DestroyImageTexture(TexturePtr& texture);
    void Update();  // once a frame
    void SetRelease();

private:
    bool MayBegin();
    void Begin(sAccessData& data);
    int64_t m_BeginFrame = -1, m_BegunPixels = 0;
    void Keep(const std::string& url, const TexturePtr& texture);
    void CacheRestore();

    static inline Ref<ComImageLoad> m_Instance;
    static inline bool m_IsImageCache = false;
    std::vector<Ptr<sAccessData>> m_RequestList;
    std::map<std::string, CacheTexture> m_TextureCache;
    int32_t m_AccessCount = 0;
};
