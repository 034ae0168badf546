#include "ui/UiMenuBase.h"

#include "assets/ComAssetBundle.h"
#include "assets/UiTexture.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/MissingParts.h"
#include "game/GameManager.h"
#include "ui/UiSoundWrap.h"

bool UiMenuBase::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    m_LayoutData = layout;
    if (m_ScrollSp) m_ScrollSp->Initialize();
    m_LastUiBtnType = eUiBtnType::None;
    m_AnimOutReq = false;
    if (UiMenuHandler call = m_FuncInitLayout) call(this, UiMenuInitLayoutEventArgs(layout, uvMan, m_Id));
    m_InitFg = !LoadTexFg();
    if (m_InitFg) return true;
    // Goes on while the part is inactive.
    m_CoroutineOwner = GameManager::Instance() ? static_cast<Component*>(GameManager::Instance()) : this;
    TaskId task = m_CoroutineOwner->StartTask(LoadTextures());
    if (!m_InitFg) m_Coroutine = task;
    return true;
}

void UiMenuBase::ReInitialize() {
    m_AnimOutReq = false;
    if (!m_LayoutData) return;
    m_LayoutData->StartAllAnimDefault();
    m_LayoutData->StartAllAnimDecoLoop();
    m_LayoutData->UpdateAllAnimation(1 / LayoutUGUIRuntime::s_BaseFrameRate);
    m_LayoutData->UpdateAll();
}

void UiMenuBase::Update() {
    if (!m_FuncUpdate) return;
    UiMenuHandler call = m_FuncUpdate;
    call(this, UiMenuEventArgs());
}

// --- Pictures from asset bundles

Task UiMenuBase::LoadTextures() {
    auto count = static_cast<int32_t>(m_ABTexList.size());
    m_TextureSetList.assign(m_ABTexList.size(), nullptr);
    m_TextureHandleList.assign(m_ABTexList.size(), nullptr);
    m_TexturesToCome = count;
    OnSetLoaded store = [self = Ref<UiMenuBase>(this)](int32_t index, UiTextureSet* set) {
        if (!self || index >= static_cast<int32_t>(self->m_TextureSetList.size())) return;
        self->m_TextureSetList[index] = set;
        --self->m_TexturesToCome;
    };
    for (int32_t i = 0; i < count; ++i) m_TextureHandleList[i] = LoadTextureSet(m_ABTexList[i], i, store);
    while (m_TexturesToCome > 0) co_await NextFrame();
    PasteTexture(m_TextureSetList);
    m_Coroutine = 0;
    m_InitFg = true;
}

std::string UiMenuBase::BundleOf(const std::string& path) {
    bool background = path.starts_with("adv_ef_bg") || path.starts_with("res_bg");
    return background && GameOption::LowModeFlg() ? path + "_l" : path;
}

Ptr<ComAssetBundleCache::Handle> UiMenuBase::LoadTextureSet(const std::string& path, int32_t index,
                                                            OnSetLoaded onLoaded) {
    return ComAssetBundle::Load(BundleOf(path), path, [path, index, onLoaded](const Asset& asset) {
        auto* set = asset.Template() ? asset.Template()->Get<UiTextureSet>() : nullptr;
        if (!set) LogWarning("there is no texture set \"" + path + "\"");
        onLoaded(index, set);
    });
}

UiTextureSet* UiMenuBase::GetTextureSet(const std::string& textureName) const {
    auto found = std::find(m_ABTexList.begin(), m_ABTexList.end(), textureName + "_set");
    size_t index = found - m_ABTexList.begin();
    return index < m_TextureSetList.size() ? m_TextureSetList[index].Get() : nullptr;
}

void UiMenuBase::Paste(RawImageEx* image, const UiTextureSet* set) {
    if (!image || !set) return;
    image->SetTexture(set->Texture());
    image->SetAlphaTexture(set->AlphaTexture());
    image->m_MaterialMul = set->MaterialMul();
    image->m_MaterialAdd = set->MaterialAdd();
    image->SetMaterial(set->MaterialMul());
}

void UiMenuBase::PasteTexture(const TextureSetList& texSetList) {
    if (m_PasteTexIndices.size() == m_PasteImageList.size()) {
        for (size_t i = 0; i < m_PasteImageList.size(); ++i) {
            auto index = static_cast<size_t>(m_PasteTexIndices[i]);
            if (index < texSetList.size())
                Paste(m_PasteImageList[i], texSetList[index]);
            else
                LogWarning("an image of " + ObjectName() + " wants texture set " + ToText(m_PasteTexIndices[i]));
        }
        return;
    }
    for (auto& image : m_PasteImageList) {
        if (!image || image->Texture()) continue;
        for (auto& set : texSetList) {
            if (!set || !set->Texture()) continue;
            const std::string& name = set->Texture()->m_Name;
            if ((set->IsSplitTexture() ? Replace(name, "_base", "") : name) != image->m_TextureName) continue;
            Paste(image, set);
            break;
        }
    }
}

void UiMenuBase::OnDestroy() {
    m_TextureSetList.clear();
    for (auto& handle : m_TextureHandleList)
        if (handle) handle->Release();
    m_TextureHandleList.clear();
    if (m_Coroutine && m_CoroutineOwner) m_CoroutineOwner->StopTask(m_Coroutine);
    m_Coroutine = 0;
}

// --- In and out

void UiMenuBase::SetAnimWaitReq() {
    if (m_AnimInOutAbs) m_AnimInOutAbs->StartAnimDefault();
}
void UiMenuBase::SetAnimInReq() {
    if (!m_AnimInOutAbs) return;
    SetAnimReq("go_in", "st_in");
    m_AnimOutReq = false;
    if (m_AnimInSeReq >= 0) UiSoundWrap::SetSeReq(m_AnimInSeReq);
}
void UiMenuBase::SetAnimOutReq() {
    if (!m_AnimInOutAbs) return;
    SetAnimReq("go_out", "st_out");
    m_AnimOutReq = true;
    if (m_AnimOutSeReq >= 0) UiSoundWrap::SetSeReq(m_AnimOutSeReq);
}
void UiMenuBase::SetAnimReq(const std::string& label_start, const std::string& label_end) {
    if (m_AnimInOutAbs) m_AnimInOutAbs->StartSiblingAnimGoStop(label_start, label_end);
}
void UiMenuBase::SetAnimLoopReq(const std::string& label_start, const std::string& label_end) {
    if (m_AnimInOutAbs) m_AnimInOutAbs->StartSiblingAnimLoop(label_start, label_end);
}

// --- Texts

namespace {
CanvasText* At(const std::vector<Ref<CanvasText>>& list, int32_t index) {
    return index >= 0 && index < static_cast<int32_t>(list.size()) ? list[index].Get() : nullptr;
}
void BestFit(CanvasText* text, bool fit, int32_t size_max, int32_t size_min) {
    if (!text) return;
    TextStyle style = text->Style();
    style.m_BestFit = fit;
    if (size_min > 0) style.m_SizeMin = size_min;
    style.m_SizeMax = size_max < 1 ? style.m_Size : size_max;
    text->SetStyle(style);
}
void SetLabel(CanvasText* text, const std::string& textdata) {
    if (!text) return;
    text->SetText(textdata);
    BestFit(text, true, 0, 0);
}
}  // namespace

CanvasText* UiMenuBase::GetText(int32_t textno) const {
    auto* text = At(m_TextList, textno);
    if (!text) MissingParts::NotFound(Owner(), "text", ToText(textno));
    return text;
}
void UiMenuBase::SetText(int32_t textno, const std::string& textdata) {
    if (auto* text = GetText(textno))
        text->SetText(textdata);
    else if (!textdata.empty())
        MissingParts::Lost();
}
void UiMenuBase::SetTextBestFit(int32_t textno, bool fit, int32_t size_max, int32_t size_min) {
    BestFit(GetText(textno), fit, size_max, size_min);
}
CanvasText* UiMenuBase::GetBtnText(int32_t btn) const { return At(m_BtnTextList, btn); }
void UiMenuBase::SetBtnText(int32_t btn, const std::string& textdata) { SetLabel(GetBtnText(btn), textdata); }
void UiMenuBase::SetBtnTextBestFit(int32_t btn, bool fit, int32_t size_max, int32_t size_min) {
    BestFit(GetBtnText(btn), fit, size_max, size_min);
}
void UiMenuBase::SetBtnText2(int32_t btn, const std::string& textdata) { SetLabel(At(m_BtnTextList2, btn), textdata); }
void UiMenuBase::SetBtnText2BestFit(int32_t btn, bool fit, int32_t size_max, int32_t size_min) {
    BestFit(At(m_BtnTextList2, btn), fit, size_max, size_min);
}
