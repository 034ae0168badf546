#pragma once
#include "framework/layout/TexUVList.h"
#include "framework/sys/ILoader.h"

class FontInfo;
class Layout;

// Loads a list of layout animations in XML and the files that it names.
class LayoutAnimationLoader : public Object {
public:
    using Callback = std::function<void(const std::string& path)>;
    std::vector<std::string> m_animFileList;  // while they are loading
    std::vector<Bytes> m_dataLayoutAnim;      // in the order of arrival, each with its path below
    std::vector<std::string> m_dataLayoutAnimName;

    void Load(ILoader* loader, const std::string& path, Callback callback);
    void SetList(const std::string& path, ByteView listBytes, Callback callback);
    bool IsLoading() const { return !m_animFileList.empty(); }
    int32_t LoadedCount() const { return static_cast<int32_t>(m_dataLayoutAnim.size()); }
    int32_t SettingAnimation(Layout& layout);
    void Clear();
    void Destroy();

private:
    bool LoadedList(FileResultObject& fro);
    bool LoadedLayoutAnim(const std::string& path, FileResultObject& fro);
    void GenerateAnimationFileList(ByteView list);
    ILoader* m_loader = nullptr;
    std::string m_path;
    Callback m_callback;
    size_t m_Answered = 0;
};

// Fetches the files of one layout, then builds it.
class LayoutLoader : public Object {
public:
    struct Data {
        Asset asset;
        std::shared_ptr<Bytes> bytes;
        std::shared_ptr<Texture> texture;
        Ptr<LayoutAnimationLoader> animation;
    };
    std::map<std::string, Data> m_dicData;

    // From `loader`, or from the asset bundle of that name.
    void Load(ILoader* loader, const std::vector<std::string>& pathList, std::function<void()> callback = nullptr);
    void Load(ILoader* loader, const std::string& bundle_name, const std::vector<std::string>& pathList,
              std::function<void()> callback = nullptr);
    bool IsLoading() const { return !m_Waiting.empty(); }
    int32_t LoadedCount() const { return static_cast<int32_t>(m_dicData.size()); }
    std::shared_ptr<Bytes> GetBytes(const std::string& path) const;
    std::shared_ptr<Texture> GetTexture(const std::string& path) const;
    LayoutAnimationLoader* GetAnimLoader(const std::string& path) const;

    // False, with an empty layout, when a file is missing or damaged.
    bool CreateLayout(const std::string& pathLayout, const std::vector<std::string>& pathUvlist,
                      std::shared_ptr<FontInfo> fontInfo, Ptr<Layout>& layout, Ptr<TexUVListManager>& uvMan);
    bool CreateLayout(const std::string& pathLayout, const std::vector<std::string>& pathUvlist,
                      const std::string& pathAnimList, std::shared_ptr<FontInfo> fontInfo, Ptr<Layout>& layout,
                      Ptr<TexUVListManager>& uvMan);
    int32_t SettingAnimation(Layout& layout, const std::string& path);  // how many layers it has
    void Clear() { m_dicData.clear(); }
    void Destroy();  // gives back what the layout holds in the caches

private:
    bool LoadedFile(const std::string& path, FileResultObject& fro);
    void LoadedAnimation(const std::string& path);
    void Loaded(const std::string& path, Data loaded);
    std::vector<std::string> m_Waiting;
    std::function<void()> m_callback;
    std::string m_bundleName, m_pathLayout, m_pathPXA;
    std::vector<std::string> m_pathUVList;
    Ptr<LayoutAnimationLoader> m_animLoader;
};
