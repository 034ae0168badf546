#include "devtools/authoring/CardWork.h"

#include "engine/base/Clock.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/Layout.h"
#include "framework/layout/PictureAtlas.h"

namespace {
RawImageEx* ImageOf(const SceneObject& card, const char* name) {
    auto* object = card.FindBelow(std::string(name) + " (ImageView)");
    return object ? object->Get<RawImageEx>() : nullptr;
}
void ShowSample(RawImageEx& plate) {
    plate.SetTexture(ResourceStore::Load("card_name_sample").As<Texture>());
    plate.SetUvRect({0, 0, 1, 1});
}
}  // namespace

void CardWorkForm::Exec() {
    constexpr float WAIT_SECONDS = 2;
    if (m_Mode == MODE::WAIT) {
        wait_time += Clock::FrameSeconds();
        if (wait_time > WAIT_SECONDS) m_Mode = MODE::INIT;
    } else if (m_Mode == MODE::INIT) {
        Init();
        m_Mode = MODE::IDLE;
    } else if (auto* picture = ImageOf(*m_TestResA->m_Object, "res_card_l")) {
        auto* object = ScenePlayer::Find("CardImage");
        auto* card = object ? object->Get<RawImageEx>() : nullptr;
        if (!card) return;
        picture->SetTexture(card->Texture());
        picture->SetUvRect({0, 0, 1, 1});
        picture->m_MaterialMul = card->Material();
        picture->SetMaterial(card->Material());
        picture->MarkDirty();
    }
}

void CardWorkForm::Init() {
    SceneObject& card = *m_TestResA->m_Object;
    m_TestResA->Show({4, -150, 0});
    m_NameTexture->LoadAsync("img_res_card_name_l_0300002_set", Late(this, [this](UiDLTexture* name) {
                                 auto* plate = ImageOf(*m_TestResA->m_Object, "img_res_card_name_l");
                                 if (name->IsFound())
                                     name->GetTextureData(plate);
                                 else if (plate)
                                     ShowSample(*plate);
                                 m_TestResA->ShowView("img_res_card_name_l");
                             }));
    auto* layout = m_TestResA->m_UiMenuBase->LayoutData();
    auto* view = layout ? layout->FindViewByExId("sw_anim_res_card_gage_res_card_gage_ef") : nullptr;
    if (auto* gauge = As<AbsoluteLayout>(view)) gauge->StartSiblingAnimGoStop("s_01", "s_01");
    if (auto* frame = ImageOf(card, "img_res_card_fr_l")) PictureAtlas::Show(*frame, "img_res_card_fr_l_08");
}

void CardWorkMenu::ResInsert() {
    m_CardWorkRes = ResCreate<CardWorkRes>();
    m_CardWorkRes->Setup("Layout/res_card/Resources/sub_res_card_l_layout_root");
}
void CardWorkMenu::FormInsert() {
    JobAdd([] {});
    FormCreate<CardWorkForm>()->Setup(m_CardWorkRes);
}
