/*
 * Loads, shows and releases the views of the board event's screen: a fixed table of layouts, the
 * background, the host, two item icons and the sound bank. Setup() has to come first, because
 * ContLoad() and ContInit() read the event through the pointer it stores. ContLoad() starts the
 * loading, IsResReady() waits for its parts to finish, ContInit() then orders and fills the views,
 * and Destroy() gives everything back. Pictures arrive through callbacks, so the code that shows
 * them checks that their view is still there.
 */
#include "features/events/board/EventCirclingLayoutRes.h"

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "features/events/ImageName.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"

using Format = ImageName::Event::eFormat;

namespace {
using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;
// The rows stand in the order of eUI, because a part is looked up by that number: row 0 is CC8,
// row 1 is CC7. A new layout needs its row and its eUI value at the same place.
constexpr PartRow UI_PARAM_ARRAY[] = {
    {"m_event_rote/root_m_event_rote_boosttime", "sw_anim_m_event_rote_bonustime_img_m_result_bonus_logo_01_01",
     Layer::SYSTEM, false, At::CENTER_CENTER},
    {"m_event_rote/root_m_event_rote_bonustime", "sw_anim_m_event_rote_bonustime_img_m_result_bonus_logo_01_01",
     Layer::SYSTEM, false, At::CENTER_CENTER},
    {"m_event_rote/sub_m_event_rote_obi", "sub_m_event_rote_obi_img_m_travel_event_obi_04", Layer::SYSTEM, false,
     At::CENTER_CENTER},
    {"m_event_rote/sub_m_event_rote_obi2", "sub_m_event_rote_obi2_img_m_travel_event_obi_set_04_b", Layer::SYSTEM,
     false, At::CENTER_CENTER},
    {"m_event_rote/root_m_event_rote_dice_pos_cc", nullptr, Layer::SYSTEM, false, At::CENTER_CENTER},
    {"m_event_rote/root_m_event_rote_popselnext_tc", "root_m_event_rote_popselnext_tc_set_m_event_rote_popselnext_tc",
     Layer::TOP, false, At::CENTER_TOP},
    {"m_event_rote/root_m_event_rote_bl", "root_m_event_rote_bl_set_m_event_rote_bl", Layer::TOP, false,
     At::LEFT_BOTTOM},
    {"m_event_rote/root_m_event_rote_tr_01", "root_m_event_rote_tr_01_set_m_event_rote_tr_01", Layer::TOP, false,
     At::RIGHT_TOP},
    {"m_event_rote/root_m_event_rote_tl", "root_m_event_rote_tl_set_m_event_rote_tl", Layer::TOP, false, At::LEFT_TOP},
    {"m_event_rote/root_m_event_rote_tr", "root_m_event_rote_tr_set_m_event_rote_tr", Layer::TOP, false, At::RIGHT_TOP},
    {"m_event_rote/root_m_event_rote_cl", "root_m_event_rote_cl_set_m_event_rote_cl", Layer::TOP, false,
     At::LEFT_CENTER},
    {"m_event_rote/root_m_event_rote_tc", "root_m_event_rote_tc_set_m_event_rote_tc", Layer::TOP, false,
     At::CENTER_TOP},
    {"m_event_rote/root_m_event_rote_br", "root_m_event_rote_br_set_m_event_rote_br", Layer::TOP, false,
     At::RIGHT_BOTTOM},
    {"m_event_rote/root_m_event_rote_bc_01", "root_m_event_rote_bc_01_set_m_event_rote_bc_01", Layer::TOP, false,
     At::CENTER_BOTTOM},
    {"m_event_rote/root_m_event_rote_bc", "root_m_event_rote_bc_set_m_event_rote_bc", Layer::TOP, false,
     At::CENTER_BOTTOM},
    {"m_event_rote/root_m_event_rote_cr", "root_m_event_rote_cr_set_m_event_rote_cr", Layer::UI, false,
     At::LEFT_CENTER},
    {"m_event_rote/root_m_event_rote_cc", "root_m_event_rote_cc_set_m_event_rote_cc", Layer::UI, false, At::LEFT_TOP,
     true},
    {"m_event_rote/sub_m_event_rote_dice_1", nullptr, Layer::UI, false, At::CENTER_CENTER},
    {"m_event_rote/sub_m_event_rote_dice_r_1", nullptr, Layer::UI, false, At::CENTER_CENTER},
    {"m_event_rote/sub_m_event_rote_dice_w_1", nullptr, Layer::UI, false, At::CENTER_CENTER},
    {"m_event_rote/sub_m_event_rote_dice_w_2", nullptr, Layer::UI, false, At::CENTER_CENTER},
    {"btl_hd/root_btl_hd_repeat_cc", nullptr, Layer::SYSTEM, false, At::CENTER_CENTER}};
// Catches a row added or dropped without its eUI value, but not two rows that were swapped.
static_assert(std::size(UI_PARAM_ARRAY) == EventCirclingLayoutRes::eUI::NUM);
}  // namespace

EventCirclingLayoutRes::EventCirclingLayoutRes() : PartsRes(UI_PARAM_ARRAY) {}
EventCirclingLayoutRes::~EventCirclingLayoutRes() = default;

// Keeps the address and no copy, so the event has to outlive its use here.
void EventCirclingLayoutRes::Setup(const MenuEventBase::Event_t& event) { m_Event = &event; }

// Takes the picture of the last entry whose circleLower has been reached, so the list must be
// sorted upwards by it. With lower bounds 0, 5 and 10 and circle 7, the second entry decides; at
// circle 10 the third does.
int32_t EventCirclingLayoutRes::BgNumber(const UserQuestOpList& event) {
    int32_t number = -1;
    for (auto& story : event.circleStoryList) {
        if (event.circle < story.circleLower) break;
        number = ParseInt(story.mapImageId, -1);
    }
    // An empty list, a first entry not yet reached, or a number below 1 in the deciding entry
    // leads to the event's own picture.
    return number < 1 ? event.imageId1 : number;
}

void EventCirclingLayoutRes::ContLoad() {
    GameSound::Instance()->LoadAcb(GameSound::AcbType::EVENT, GameSound::SoundCategory::EVENT);
    m_UiBgObj = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::BOTTOM);
    m_Host = New<EventUiSpine>();
    // Without a row for the character Create() is left out, but m_Host exists either way, so the
    // calls on it below and in IsResReady() have an object.
    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(m_Event->mCharaId))
        m_Host->Create(chara->GetSpineNo(), "event_circling");
    m_Host->InitLoadJob(*this);
    PartsRes::ContLoad();
    for (auto* icon : {&m_BonusItem, &m_BoostItem}) (*icon = New<CardItemLayout>())->SetLayout();

    m_bgTexture = New<UiDLTexture>();
    // Raised before the request and lowered in its callback, whether or not a picture was found,
    // so IsResReady() stays false just as long as the request is open.
    ++m_imageLoadCounter;
    m_bgTexture->LoadAsyncBG(ImageNameExtension::Name(Format::Bg, BgNumber(*m_Event)), Late(this, [this](UiDLTexture*) {
                                 --m_imageLoadCounter;
                                 ShowBg();
                             }));
}

bool EventCirclingLayoutRes::IsResReady() {
    // m_Host is dereferenced without a check, so this may be asked only after ContLoad() has made
    // it.
    return PartsRes::IsResReady() && m_imageLoadCounter == 0 && m_Host->IsReady() &&
           GameSound::Instance()->IsReadyAcb(GameSound::AcbType::EVENT);
}

void EventCirclingLayoutRes::ContInit() {
    PartsRes::ContInit();
    // Each root moves to the front of its siblings, so CC8, moved first, ends up last among them
    // and lies on top. Running the loop backwards would turn the stacking round.
    for (size_t i = 0; i < eUI::NUM; ++i) (*this)[i].Root()->SetFirstSibling();
    LoadPicture(eUI::TL, ImageNameExtension::Name(Format::Logo, m_Event->imageId2), {"res_mtrl_event_logo"});
    // ShowBg() gives up quietly if the view was not there when the picture came, so it is tried
    // once more now.
    ShowBg();
    m_UiBgObj->Root()->SetLocalScale(1.1f);
    // Read once, as the fixed base for SetBgPos(); starting from the current position instead
    // would add up the shifts.
    m_BgPlace = m_UiBgObj->Root()->GetRect()->AnchoredPosition();
}

void EventCirclingLayoutRes::Destroy() {
    PartsRes::Destroy();
    // The member is emptied before the release, so a second Destroy() finds nothing left to
    // release.
    if (m_Host) std::exchange(m_Host, nullptr)->Release();
    for (auto* icon : {&m_BonusItem, &m_BoostItem})
        if (*icon) std::exchange(*icon, nullptr)->ReleaseLayout();
    UtilGame::SafeRelease(m_bgTexture);
    m_UiBgObj = nullptr;
    GameSound::Instance()->UnloadAcb(GameSound::AcbType::EVENT);
}

void EventCirclingLayoutRes::ShowBg() {
    auto* image = m_UiBgObj ? m_UiBgObj->GetRawImageEx("res_bg") : nullptr;
    // After Destroy() there is no background object and so no image, and the test ends before it
    // reaches the released m_bgTexture.
    if (!image || !m_bgTexture->IsFound()) return;
    m_bgTexture->GetTextureData(image);
    image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
}

// The background moves against the scroll: pos {0.5, 0.5} leaves it at m_BgPlace, {1, 0.5} shifts
// it by -50 in x and {0, 0.5} by +50.
void EventCirclingLayoutRes::SetBgPos(Vec2 pos) {
    if (IsThere())
        m_UiBgObj->Root()->GetRect()->SetAnchoredPosition(m_BgPlace + (Vec2{0.5f, 0.5f} - pos) * MOVE_BG_VALUE);
}
void EventCirclingLayoutRes::SetDispActive(bool on) {
    if (!IsThere()) return;
    for (size_t i = 0; i < eUI::NUM; ++i) (*this)[i].SetActive(on);
}

void EventCirclingLayoutRes::LoadPicture(eUI part, const std::string& file, std::vector<std::string> views,
                                         const std::string& parent) {
    // Has to run before the callback takes over the list of views, which is moved out of this
    // parameter.
    for (auto& view : views) (*this)[part].SetImageDisp(view, false, parent);
    ComImageLoad::SetRequest(file, Late(this, [this, part, views = std::move(views), parent](const TexturePtr& image) {
                                 // A failed load leaves the views hidden, and a picture that comes
                                 // after the layouts have gone is dropped.
                                 if (!image || !IsThere()) return;
                                 for (auto& view : views) {
                                     (*this)[part].SetTextureChange(view, image, parent);
                                     (*this)[part].SetImageDisp(view, true, parent);
                                 }
                             }));
}
