#pragma once
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/LayoutUGUIScriptBase.h"
#include "framework/screen/UiButtonTypes.h"

class AssetBundleHandle;
class CanvasText;
class LayoutUGUIHitOnly;
class LayoutUGUIScrollSupport;
class RawImageEx;
class UiButtonAnimeBase;
class UiTextureSet;

// On the root of every layout: its texts, buttons and pictures by number, its way in and out, and the pictures that it
// fetches from asset bundles.
class UiMenuBase : public LayoutUGUIScriptBase {
public:
    // Given by the template; entries may be empty.
    std::vector<Ref<CanvasText>> m_TextList;
    std::vector<Ref<CanvasText>> m_BtnTextList, m_BtnTextList2;  // by eUiBtnType
    Ref<LayoutUGUIScrollSupport> m_ScrollSp;
    std::vector<Ref<RawImageEx>> m_PasteImageList;
    std::vector<int32_t> m_PasteTexIndices;  // which of m_ABTexList each image gets; other lengths: by texture name
    std::vector<std::string> m_ABTexList;    // asset bundles, "<texture>_set"
    bool m_HasCacheList = false;             // the three lists below are filled
    std::vector<Ref<UiButtonAnimeBase>> m_ButtonList;
    std::vector<Ref<RawImageEx>> m_RawImageList;
    std::vector<Ref<LayoutUGUIHitOnly>> m_HitOnlyList;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    bool ChkInitLayout() const { return m_InitFg; }
    void ReInitialize();  // shows its first frame again
    void SetCallbackInitLayout(UiMenuHandler callback, int32_t id) {
        m_FuncInitLayout = std::move(callback), m_Id = id;
    }
    void SetCallbackUpdate(UiMenuHandler callback) { m_FuncUpdate = std::move(callback); }
    virtual void SetLastUiBtnTypeClear() { m_LastUiBtnType = eUiBtnType::None; }
    virtual void SetLastUiBtnType(eUiBtnType type) { m_LastUiBtnType = type; }
    virtual eUiBtnType GetLastUiBtnType() const { return m_LastUiBtnType; }
    UiTextureSet* GetTextureSet(const std::string& textureName) const;

    LayoutUGUIScrollSupport* ScrollSp() const { return m_ScrollSp; }
    Layout* LayoutData() const { return m_LayoutData; }
    PROPERTY(AbsoluteLayout*, AnimInOutAbs, m_AnimInOutAbs)
    PROPERTY(const std::vector<std::string>&, ABTexList, m_ABTexList)
    bool LoadTexFg() const { return !m_PasteImageList.empty() && !m_ABTexList.empty(); }

    // Its way in and out, on the layer chosen with SetAnimInOutAbs.
    virtual void SetAnimWaitReq();
    virtual void SetAnimInReq();
    virtual void SetAnimOutReq();
    void SetAnimReq(const std::string& label_start, const std::string& label_end);
    void SetAnimLoopReq(const std::string& label_start, const std::string& label_end);
    void SetAnimInSeReq(int32_t se_type) { m_AnimInSeReq = se_type; }  // -1: silent
    void SetAnimOutSeReq(int32_t se_type) { m_AnimOutSeReq = se_type; }
    bool IsAnimPlayingAll() const { return m_AnimInOutAbs && m_AnimInOutAbs->IsPlaying(); }
    bool IsAnimOutEnd() const { return m_AnimInOutAbs && m_AnimOutReq && !m_AnimInOutAbs->IsPlaying(); }

    // Texts that are not there are left alone. Best fit: a maximum below 1 stands for the present size.
    int32_t GetTextCount() const { return static_cast<int32_t>(m_TextList.size()); }
    void SetText(int32_t textno, const std::string& textdata);
    CanvasText* GetText(int32_t textno) const;
    void SetTextBestFit(int32_t textno, bool fit, int32_t size_max = 0, int32_t size_min = 0);
    void SetBtnText(int32_t btn, const std::string& textdata);
    void SetBtnTextBestFit(int32_t btn, bool fit, int32_t size_max = 0, int32_t size_min = 0);
    CanvasText* GetBtnText(int32_t btn) const;
    void SetBtnText2(int32_t btn, const std::string& textdata);
    void SetBtnText2BestFit(int32_t btn, bool fit, int32_t size_max = 0, int32_t size_min = 0);

    void Update() override;
    void OnDestroy() override;

protected:
    using TextureSetList = std::vector<Ref<UiTextureSet>>;
    using OnSetLoaded = std::function<void(int32_t index, UiTextureSet* set)>;
    static std::string BundleOf(const std::string& path);  // backgrounds have a small one, for the low-quality mode
    void PasteTexture(const TextureSetList& texSetList);

private:
    Task LoadTextures();
    Ptr<AssetBundleHandle> LoadTextureSet(const std::string& path, int32_t index, OnSetLoaded onLoaded);
    static void Paste(RawImageEx* image, const UiTextureSet* set);

    UiMenuHandler m_FuncInitLayout, m_FuncUpdate;
    Ref<Layout> m_LayoutData;
    Ref<AbsoluteLayout> m_AnimInOutAbs;
    eUiBtnType m_LastUiBtnType = eUiBtnType::None;
    int32_t m_AnimInSeReq = -1, m_AnimOutSeReq = -1, m_Id = -1;
    bool m_AnimOutReq = false, m_InitFg = false;
    std::vector<Ptr<AssetBundleHandle>> m_TextureHandleList;
    TextureSetList m_TextureSetList;
    int32_t m_TexturesToCome = 0;
    Ref<Component> m_CoroutineOwner;
    TaskId m_Coroutine = 0;
};
