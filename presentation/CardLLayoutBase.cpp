#include "presentation/CardLLayoutBase.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/UiBadges.h"

namespace {
constexpr int32_t OWN_BG_RARITY = 2;  // from it on characters may have a background of their own
std::string Set(const char* name, int32_t number, int32_t digits, const char* end = "_set") {
    std::string text = name;
    return text.append(ToTextPadded(number, digits)).append(end);
}
}  // namespace

CardLLayoutBase::~CardLLayoutBase() = default;

void CardLLayoutBase::BindFace(RenderTextureMan::TYPE type) {
    m_Slot = type;
    m_Image = m_RootLayout->GetRawImageEx("res_card_l");
    m_BgImage = m_RootLayout->GetRawImageEx("res_card_l_bg");
    m_NameImage = m_RootLayout->GetRawImageEx("img_res_card_name_l");
    m_Effect = New<CardLEffect>(m_Image, type);
    ShowImages(*m_RootLayout, {"res_card_l_bg", "res_card_l", "img_res_card_name_l"}, false);
}
void CardLLayoutBase::SetVisible(bool flg) {
    if (m_SpineObj) m_SpineObj->SetActiveFg(flg);
    if (m_Effect && m_Effect->CardBg()) m_Effect->CardBg()->SetActive(flg);
    if (m_RootLayout) m_RootLayout->SetActive(flg);
}
void CardLLayoutBase::MakeLargeBoost() {
    if (m_BoostIcon) return;
    m_BoostIcon = UiEventBoostLayout::Create(m_RootLayout, "sub_res_card_l_c_parts_boost_event_l", {},
                                             UiEventBoostLayout::eKind::LARGE);
    m_BoostIcon->UiObject()->SetActive(false);
}

// --- The model

void CardLLayoutBase::LoadModel(const ParamChara& chara) {
    std::string asset, model;
    m_SpineIdData = chara.GetSpineNo();
    m_SpineIsReady = false;
    ParamChara::GetSpineNameFromSpineNo(asset, model, m_SpineIdData);
    m_SpineObj->InitModelStartAssetbundle(model, asset);
}

bool CardLLayoutBase::StepModel(GameParamEnums::eSpineAnimType use, std::function<void()> shown) {
    if (!m_SpineObj || !m_Image) return false;
    m_SpineObj->ContMain(true);
    auto* places = RenderTextureMan::Instance();
    if (m_SpineIsReady || !m_SpineObj->IsReady() || !places) return false;
    float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, m_SpineIdData, GameParamSpine::eKindType::BASE_CARD);
    m_SpineIsReady = true;
    m_SpineObj->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true, use);
    Vec4 place = places->EnableDrawRect(m_Slot);
    m_SpineObj->SetPos(place.x + place.w * offx, place.y + place.w * offy, place.z);
    m_SpineObj->SetScale(place.w * scale);
    m_SpineObj->SetAnimeSpeed(speed);
    m_SpineObj->SetRotZ(rotz);
    Vec2 size = m_Image->Owner()->GetRect()->Size();
    if (size.y > 0) m_SpineObj->SetCameraAspect(size.x / size.y);
    m_SpineObj->ContMain(true);
    m_Effect->CardSpineSet(m_SpineObj, m_SpineIdData, std::move(shown));
    m_SpineObj->ContMain(true);
    return true;
}

// --- The face

void CardLLayoutBase::Draw(const View& view, GameUiObject* boost) {
    GameUiObject& card = *m_RootLayout;
    card.SetText(0, view.chara.GetParam(ParamChara::COMBO));
    card.SetText(1, view.chara.GetCardName());
    card.SetText(2, view.chara.GetFullName());
    for (int32_t i = 1; i < 3; ++i) card.SetTextBestFit(i, true);
    m_Effect->CreateBgMesh();
    ShowImage(card, "res_card_l", false);  // until the model stands in its place
    LoadBackground(view.chara);
    CardRank(view.chara, view.stars).Draw(card, CardRank::eSize::LARGE);
    ShowImage(card, "img_c_parts_awake", false);
    ShowImage(card, "img_c_parts_bossskill", view.bossSkill);
    LoadNameImage(view.nameImage);
    if (boost) CardBoostMark::Play(*boost, view.isEvent);
    if (m_BoostIcon && m_BoostIcon->UiObject()) m_BoostIcon->UiObject()->SetActive(view.isEvent && view.eventIcon);
    ShowImage(card, "img_res_card_icon_raid", view.raid);
    ShowImage(card, "img_res_card_icon_tower", view.tower);
}

void CardLLayoutBase::LoadBackground(const ParamChara& chara) {
    if (CardLEffect::HasLook(m_SpineIdData)) return m_BgTexture->Release();  // that brings its own
    std::string own = Set("res_card_l_", m_SpineIdData, 7, "_bg_set");
    bool isOwn = chara.GetParam(ParamChara::RARITY) >= OWN_BG_RARITY && ComAssetBundle::ChkAssetBundleHash(own);
    int32_t type =
        std::clamp(chara.GetParam(ParamChara::TYPE), 1, static_cast<int32_t>(std::size(UNIT_BG_GENERAL_PURPOSE)));
    m_BgTexture->LoadAsync(isOwn ? own : Set("res_card_l_", UNIT_BG_GENERAL_PURPOSE[type - 1], 6, "_bg_set"),
                           [image = m_BgImage, effect = Ref<CardLEffect>(m_Effect)](UiDLTexture* set) {
                               if (!image || !effect || set->textureName().empty()) return;
                               set->GetTextureData(image);
                               effect->ShowBg(image);
                           });
}
void CardLLayoutBase::LoadNameImage(bool shown) {
    ShowImage(*m_RootLayout, "img_res_card_name_l", false);
    const std::string name = Set("img_res_card_name_l_", m_SpineIdData, 7);
    if (!shown || !ComAssetBundle::ChkAssetBundleHash(name)) return m_NameTexture->Release();
    m_NameTexture->LoadAsync(name, [image = m_NameImage, card = Ref<GameUiObject>(m_RootLayout)](UiDLTexture* set) {
        if (!image || !card || set->textureName().empty()) return;
        set->GetTextureData(image, "img_res_card_name_l_0000000");
        ShowImage(*card, "img_res_card_name_l", true);
    });
}

void CardLLayoutBase::ReleaseFace() {
    m_BgTexture->Release();
    m_NameTexture->Release();
    if (auto badge = std::exchange(m_BoostIcon, nullptr)) badge->SetRelease();
    if (m_Effect) m_Effect->CardSettingRelease();
    m_SpineIsReady = false;
}
