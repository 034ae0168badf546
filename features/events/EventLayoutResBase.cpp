#include "features/events/EventLayoutResBase.h"

#include "assets/ComImageLoad.h"
#include "assets/UiDLTexture.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/canvas/CanvasImage.h"
#include "features/events/EventUiSpine.h"
#include "features/events/ImageName.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"

using Picture = ImageName::Event::eFormat;

EventLayoutResBase::EventLayoutResBase(std::span<const PartRow> rows, size_t icons)
    : PartsRes(rows), m_IconNum(icons) {}
EventLayoutResBase::~EventLayoutResBase() = default;

void EventLayoutResBase::Setup(const UserQuestOpList& event) {
    m_Picture = ImageNameExtension::EventBgName(event);
    if (event.effectId > 0) m_Effect = ImageNameExtension::Name(Picture::BgEffect, event.effectId);
}

void EventLayoutResBase::SetupSpine(int32_t mCharaId, const std::string& place) {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(mCharaId);
    if (!chara) return;
    auto spine = New<EventUiSpine>();
    spine->Create(chara->GetSpineNo(), place, static_cast<int32_t>(m_Spines.size()) + 1);
    spine->InitLoadJob(*this);
    m_Spines.push_back(spine);
}

void EventLayoutResBase::ContLoad() {
    m_UiBgObj = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::BOTTOM);
    if (!m_Effect.empty()) CreateUI(m_Effect, eCanvasType::BOTTOM);  // it drifts by itself
    PartsRes::ContLoad();
    for (size_t i = 0; i < m_IconNum; ++i) m_Icons.emplace_back(New<CardItemLayout>())->SetLayout();
}

void EventLayoutResBase::ContInit() {
    PartsRes::ContInit();
    m_bgTexture = New<UiDLTexture>();
    m_bgTexture->LoadAsyncBG(m_Picture, [image = Ref(m_UiBgObj->GetRawImageEx("res_bg"))](UiDLTexture* picture) {
        if (!image || !picture->IsFound()) return;
        picture->GetTextureData(image);
        image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
    });
}

bool EventLayoutResBase::IsResReady() { return AllReady(m_Spines) && PartsRes::IsResReady() && AllReady(m_Icons); }

void EventLayoutResBase::Destroy() {
    PartsRes::Destroy();
    UtilGame::SafeReleaseArray(m_Icons);
    for (auto& spine : std::exchange(m_Spines, {})) spine->Release();
    UtilGame::SafeRelease(m_bgTexture);
    m_UiBgObj = nullptr;
}

void EventLayoutResBase::SetDispActive(bool active) const {
    PartsRes::SetDispActive(active);
    for (auto& spine : m_Spines) spine->SpineObj()->SetActiveFg(active);
}

void EventLayoutResBase::ShowPicture(size_t part, const std::string& file, const std::string& view,
                                     const std::string& parent) {
    ComImageLoad::SetRequest(file, Late(this, [this, part, view, parent](const TexturePtr& image) {
                                 if (image && IsThere()) (*this)[part].SetTextureChange(view, image, parent);
                             }));
}
void EventLayoutResBase::ShowOnButton(size_t part, const std::string& file, const std::string& button) {
    ComImageLoad::SetRequest(file, Late(this, [this, part, button](const TexturePtr& image) {
                                 if (!image || !IsThere()) return;
                                 for (const char* face : {"btn", "btn_ef"})
                                     (*this)[part].SetTextureChange("layer", image, face, button);
                             }));
}
