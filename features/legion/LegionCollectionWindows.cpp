#include "features/legion/LegionCollectionWindows.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/AskServer.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"

using Btn = eUiBtnType_;

Ptr<HomeWindowForm> LegionCollectionWindowStack::CreateForm() {
    Ptr<LegionCollectionWindowForm> form;
    if (m_Kind == eCollectionType::EQUIP) form = New<LegionCollectionEquipWinForm>(m_Item);
    if (m_Kind == eCollectionType::BGM) form = New<LegionCollectionSoundWinForm>(m_Item);
    if (!form) form = New<LegionCollectionPictureWinForm>(m_Item);
    form->m_Slide = m_Slide;
    return form;
}

// --- What the windows have in common

namespace {
constexpr const char* FOLDER = "m_legion_collection_win/";
}
LegionCollectionWindowForm::LegionCollectionWindowForm(const char* window, const char* content,
                                                       const CollectionValue& item)
    : HomeWindowForm({FOLDER + std::string("root_") + window, FOLDER + std::string(content)}),
      m_Item(item),
      m_ContentName(content) {}

void LegionCollectionWindowForm::SetButton(int32_t number, int32_t text, const char* icon) {
    const auto type = static_cast<eUiBtnType>(Btn::Btn00 + number);
    Window().SetButtonVisible(type, text > 0);
    if (text == 0) return;
    Window().SetBtnText(type, LegionMes(text));
    Window().SetTextureSlice("layer", icon, "m_legion_btn_icon", "con_btn_" + ToTextPadded(number, 2));
}
void LegionCollectionWindowForm::Fill() {
    Window().SetAddLayout(m_ContentName, &Content());
    Content().OnClick(Late(this, [this](eUiBtnType type) { PushContent(type); }));
    Content().SetText(1, m_Item.param->m_Name);
    SetButton(1, 39, "img_m_legion_icon_close");
}
void LegionCollectionWindowForm::LoadPicture(GameUiObject& part, const char* view) {
    ComImageLoad::SetRequest(m_Item.param->m_ImageFileName + ".png",
                             Late(this, [part = Ref(&part), view](const TexturePtr& image) {
                                 if (!image || !part) return;
                                 part->SetTextureChange("layer", image, view);
                                 part->SetImageDisp("layer", true, view);
                             }));
}
void LegionCollectionWindowForm::PushBtn(eUiBtnType type) {
    if (type != Btn::Btn01 && type != Btn::Btn03 && type != Btn::Btn04) return PushOwn(type);
    if (type != Btn::Btn01) Gone = [slide = m_Slide, next = type == Btn::Btn04] { slide(next); };
    Close();
}

// --- Equipment

LegionCollectionEquipWinForm::LegionCollectionEquipWinForm(const CollectionValue& item)
    : LegionCollectionWindowForm("m_legion_collection_win_00", "sub_m_legion_collection_accessory", item) {}
void LegionCollectionEquipWinForm::Fill() {
    LegionCollectionWindowForm::Fill();
    SetButton(0, 0, "");
    SetButton(2, 0, "");
    auto* equip = GameParam::GetEquipFromDataId(m_Item.prizeId);
    m_Card = New<CardItemLayout>();
    m_Card->SetLayout();
    m_Card->SetParamEquipId(equip->GetParam(ParamEquip::EQUIP_NO), 1, 0);
    Content().SetAddLayout("sub_res_card_item", m_Card->RootLayout());
    Content().SetText(
        2, equip->GetEquipSkillParamString(0, 1, 0, "") + "\n" + equip->GetEquipSkillParamString(1, 1, 0, ""));
    Content().SetText(4, "");
    Content().SetText(5, m_Item.param->m_Content);
    const bool hasAbility = equip->GetEquipAbility() && equip->GetParam(ParamEquip::ABILITY_ID) > 0;
    Content().SetText(3, hasAbility ? equip->GetEquipAbility()->m_Name : ComMes(common_NoneEquipAbility));
    if (!hasAbility) Content().SetButtonForceOff(Btn::Btn05, false);
}
void LegionCollectionEquipWinForm::PushContent(eUiBtnType) {
    auto* equip = GameParam::GetEquipFromDataId(m_Item.prizeId);
    if (equip->GetEquipAbility())
        UtilGame::OpenEquipAbilityStatus(equip->GetEquipAbility(), equip->GetParam(ParamEquip::ABILITY_LEVEL_START),
                                         equip->GetParam(ParamEquip::ABILITY_LEVEL_MAX), -1);
}
void LegionCollectionEquipWinForm::ContRelease() {
    UtilGame::SafeRelease(m_Card);
    HomeWindowForm::ContRelease();
}

// --- A picture

LegionCollectionPictureWinForm::LegionCollectionPictureWinForm(const CollectionValue& item)
    : LegionCollectionWindowForm("m_legion_collection_win_01", "sub_m_legion_collection_album", item) {}
void LegionCollectionPictureWinForm::Fill() {
    static constexpr const char* VOICES[] = {"hesket", "wendral", "falvin"};
    LegionCollectionWindowForm::Fill();
    SetButton(0, 37, "img_m_legion_icon_screen");
    SetButton(2, 38, "img_m_legion_icon_voice");
    Content().SetText(2, m_Item.param->m_Content);
    LoadPicture(Content(), "img_m_legion_collection_thumbnail");
    const int32_t legion = m_Item.param->GetParam(ParamLegionCollection::eParam::LEGION_ID);
    if (legion >= 1 && legion <= std::ssize(VOICES))
        GameSound::Instance()->LoadVoice(std::string("gv_kumi_reward_") + VOICES[legion - 1], VOICE_LOAD_ID);
}
void LegionCollectionPictureWinForm::SetPlaying(bool playing) {
    if (std::exchange(m_IsPlaySound, playing) == playing) return;
    Window().SetButtonEnableTouch(Btn::Btn02, !playing);
    GameSound::Instance()->BgmPause(playing);
}
void LegionCollectionPictureWinForm::PushOwn(eUiBtnType type) {
    auto* sound = GameSound::Instance();
    if (type == Btn::Btn00)
        MenuMan::MenuStackPush(New<LegionCollectionPictureFullScreenMenuStack>(m_Item.param->m_ImageFileName + ".png"));
    if (type != Btn::Btn02 || m_IsPlaySound || m_Item.param->m_VoiceFileName.empty()) return;
    sound->PlayVoice(m_Item.param->m_VoiceFileName, VOICE_LOAD_ID);
    SetPlaying(true);
}
void LegionCollectionPictureWinForm::Cont() {
    if (m_IsPlaySound && !GameSound::Instance()->IsEnableVoice(VOICE_LOAD_ID)) SetPlaying(false);
}
void LegionCollectionPictureWinForm::ContRelease() {
    if (std::exchange(m_IsPlaySound, false)) GameSound::Instance()->BgmPause(false);
    GameSound::Instance()->UnloadVoiceFile(VOICE_LOAD_ID);
    HomeWindowForm::ContRelease();
}

namespace {
class LegionCollectionPictureFullScreenForm : public HomeWindowForm {
public:
    explicit LegionCollectionPictureFullScreenForm(std::string image)
        : HomeWindowForm({"m_legion_collection_view/root_m_legion_collection_album_scale",
                          "m_legion_collection_view/root_m_legion_collection_album_btn"},
                         "root_m_legion_collection_album_scale_img_m_legion_collection_album_image"),
          m_Image(std::move(image)) {}

protected:
    void Fill() override {
        Window().SetAddLayout("con_btn", &Part(1));
        Part(1).AfterClick(Late(this, [this] { Close(); }));
        ComImageLoad::SetRequest(m_Image, Late(this, [this](const TexturePtr& image) {
                                     constexpr const char* VIEW = "img_m_legion_collection_album_image";
                                     if (!image || !m_Res) return;
                                     Window().SetTextureChange("layer", image, VIEW);
                                     Window().SetImageDisp("layer", true, VIEW);
                                 }));
    }

private:
    const std::string m_Image;
};
}  // namespace
Ptr<HomeWindowForm> LegionCollectionPictureFullScreenMenuStack::CreateForm() {
    return New<LegionCollectionPictureFullScreenForm>(m_Image);
}

// --- Music

LegionCollectionSoundWinForm::LegionCollectionSoundWinForm(const CollectionValue& item)
    : LegionCollectionWindowForm("m_legion_collection_win_00", "sub_m_legion_collection_bgm", item) {}
void LegionCollectionSoundWinForm::Fill() {
    LegionCollectionWindowForm::Fill();
    SetButton(0, 34, "img_m_legion_icon_play");
    SetButton(2, 35, "img_m_legion_icon_stop");
    Window().SetButtonEnableTouch(Btn::Btn02, false);
    Content().SetBtnText(Btn::Btn05, LegionMes(legion_Legion_Collection_Sound_SetHome));
    Content().SetText(2, m_Item.param->m_Content);
    LoadPicture(Content(), "img_m_legion_collection_thumbnail");
    ShowHome(m_Item.id == GameOption::CustomHomeBGMCollectionId());
}
void LegionCollectionSoundWinForm::ShowHome(bool isHome) {
    for (const char* face : {"btn", "btn_ef"})
        Content().SetTextureSlice("layer", isHome ? "btn_m_legion_home_bgm_bace_on" : "btn_m_legion_home_bgm_bace_off",
                                  face, "con_btn_05");
    Content().SetButtonEnableTouch(Btn::Btn05, !isHome);
    Content().SetImageDisp("icon_home_bgm", isHome);
}
void LegionCollectionSoundWinForm::PushContent(eUiBtnType) {
    ShowHome(true);
    GameOption::SetCustomeHomeBGMCollectionId(m_Item.id);
    AskServer<NetLegionEditBgm>({.collectionId = m_Item.id}, this, [] {});
}

// What was heard before comes back.
void LegionCollectionSoundWinForm::SetPlaying(bool playing) {
    if (std::exchange(m_IsPlayBGM, playing) == playing) return;
    auto* sound = GameSound::Instance();
    if (playing) m_BackupBgmFile = sound->NowBGM();
    sound->PlayBgm(playing ? m_Item.param->m_BgmFileName : std::exchange(m_BackupBgmFile, ""));
}
void LegionCollectionSoundWinForm::PushOwn(eUiBtnType type) {
    if (type != Btn::Btn00 && type != Btn::Btn02) return;
    SetPlaying(type == Btn::Btn00);
    Window().SetButtonEnableTouch(Btn::Btn00, !m_IsPlayBGM);
    Window().SetButtonEnableTouch(Btn::Btn02, m_IsPlayBGM);
}
void LegionCollectionSoundWinForm::ContRelease() {
    SetPlaying(false);
    HomeWindowForm::ContRelease();
}
