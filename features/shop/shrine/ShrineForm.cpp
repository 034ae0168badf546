#include "features/shop/shrine/ShrineForm.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/GameClock.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/home/MenuHome2.h"
#include "features/home/MenuHomeStack.h"
#include "features/shop/shrine/ShrineMenu.h"
#include "features/shop/shrine/ShrineStack.h"
#include "features/status/MenuUiStatusItem.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectDefine.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/UiMenuBase.h"

using Part = ShrineRes::eUi;
using Btn = eUiBtnType_;
using Anchor = GameUiObject::AnchorPosition;

namespace {
constexpr auto NO_CANVAS = GameUiObject::eCanvasType::NONE;
constexpr PartRow SHRINE_PARTS[] = {
    {"m_shrine/root_m_shrine_bg", "root_m_shrine_bg_img_c_win_scr_bk", NO_CANVAS, true, Anchor::CENTER_CENTER},
    {"m_shrine/root_m_shrine_cc", "root_m_shrine_cc_sw_set_m_shrine_cc_base", NO_CANVAS, false, Anchor::CENTER_CENTER},
    {"m_shrine/root_m_shrine_bc", "root_m_shrine_bc_sw_set_m_shrine_bc_btn", NO_CANVAS, false, Anchor::CENTER_BOTTOM},
    {"m_shrine/root_m_shrine_cl", "root_m_shrine_cl_sw_set_m_shrine_cl_infor", NO_CANVAS, false, Anchor::LEFT_CENTER},
    {"m_shrine/root_m_shrine_cr", "root_m_shrine_cr_sw_set_m_shrine_cr_list", NO_CANVAS, false, Anchor::RIGHT_CENTER},
    {"m_shrine/sub_m_shrine_balloon", nullptr, NO_CANVAS, true, Anchor::CENTER_CENTER},
    {"m_shrine/sub_m_shrine_balloon", nullptr, NO_CANVAS, true, Anchor::CENTER_CENTER}};
constexpr Part PANELS[] = {Part::SHRINE, Part::VISIT, Part::INFO, Part::BENEFITS};
constexpr const char* BONUS = "sw_set_m_shrine_balloon_m_shrine_bonus_txt";
}  // namespace

// --- The layouts

ShrineRes::ShrineRes() : PartsRes(SHRINE_PARTS) {}
bool ShrineRes::IsResReady() { return PartsRes::IsResReady() && !ComImageLoad::IsAccess(); }

void ShrineRes::SetBanner(const std::string& banner_filename) {
    if (banner_filename.empty()) return;
    ComImageLoad::SetRequest(banner_filename, Late(this, [this](const TexturePtr& image) {
                                 if (!image || !IsThere()) return;
                                 for (const char* face : {"btn", "btn_ef"})
                                     (*this)[eUi::BENEFITS].SetTextureChange("layer", image, face, "con_btn_04");
                             }));
}

// --- Setting up

void ShrineForm::ContInitStart() {
    for (auto part : {Part::BG, Part::SHRINE, Part::VISIT, Part::INFO, Part::BENEFITS})
        Ui(part).SetCanvasType(GameUiObject::eCanvasType::UI);
    m_Res->MoveIn();
    SetUpTexts();
    for (auto part : {Part::VISIT, Part::INFO, Part::BENEFITS})
        Ui(part).SetButtonCallbackAll({}, Late(this, &ShrineForm::Pushed), Late(this, [this] { SetActive(false); }));
    SetActive(false);
    m_BackKey.Set(Late(this, &ShrineForm::PrevStep));
    m_HeaderBack.Set(Late(this, &ShrineForm::PrevStep));

    auto& benefits = Ui(Part::BENEFITS);
    _rewardScrollList =
        UiScrollList::Create(benefits.UguiRuntime(), benefits.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (_rewardScrollList)
        _rewardScrollList->Initialize<ShrineItemCell>(static_cast<int32_t>(m_ShrineData->shopList.size()), 3, 0, 0, 0,
                                                      0);
    UpdateLayout();
    GameSound::Instance()->PlayBgm(eBgm::EVENT_NEWYEAR_TOP);
}

void ShrineForm::SetUpTexts() {
    auto& visit = Ui(Part::VISIT);
    for (auto [button, text] : {std::pair{Btn::Btn00, 2523}, {Btn::Btn01, 2524}, {Btn::Btn02, 2525}})
        visit.SetBtnText(button, ComMes(text));
    Ui(Part::INFO).SetText(1, ComMes(common_ShrineInfo));
    Ui(Part::BENEFITS).SetButtonVisible(Btn::Btn04, !m_ShrineData->bannerList.empty());
    for (auto [balloon, place] :
         {std::pair{Part::BALLOON_VISIT, "m_shrine_balloon_1"}, {Part::BALLOON_OFFERING, "m_shrine_balloon_2"}}) {
        visit.SetAddLayout(place, &Ui(balloon));
        Ui(balloon).SetLayerAnime("sub_m_shrine_balloon_sw_set_shrine_balloon", "logo_act", "loen_act", true);
    }
}

void ShrineForm::ContRelease() {
    if (auto list = std::exchange(_rewardScrollList, nullptr)) list->ContReleaseMain();
    HomeForm::ContRelease();
}
void ShrineForm::Destroy() {
    if (auto effect = std::exchange(m_VisitEffect, nullptr)) effect->SetEraseReq();
    HomeForm::Destroy();
}

void ShrineForm::SetActive(bool active) {
    if (!m_Res || !m_Res->IsThere()) return;
    for (auto part : PANELS) Ui(part).SetRaycastTargetTemp(active && m_ShrineStep == eShrineStep::SHRINE_TOP);
}

// --- Each frame

void ShrineForm::ContWaitMain() {
    ContList();
    auto* tuto = GameTuto::Instance();
    switch (m_ShrineStep) {
        case eShrineStep::SHRINE_WAIT:
            if (Ui(Part::SHRINE).ChkInOutAnimPlayingAll()) return;
            for (auto& row : SHRINE_PARTS)
                if (row.way)
                    (*m_Res)[static_cast<size_t>(&row - SHRINE_PARTS)].SetLayerAnime(row.way, "logo_act_01",
                                                                                     "loen_act_01", true);
            if (!tuto->Chk_ShrineTutorialClear()) ShowInfo();
            m_ShrineStep = eShrineStep::SHRINE_INFO;
            return;
        case eShrineStep::SHRINE_INFO:
            if (MenuMan::FindStackType<MenuTutoPictureStack>()) return;
            if (!tuto->Chk_ShrineTutorialClear()) tuto->SetClearAccessReq(GameTuto::STEP_TUTO_ShrineTutorial);
            m_ShrineStep = eShrineStep::SHRINE_PENALTY;
            return;
        case eShrineStep::SHRINE_PENALTY:
            m_ShrineStep = eShrineStep::SHRINE_TOP;
            SetActive(true);
            if (m_ShrineData->penaltyFlg != 0) PenaltyDisp();
            return;
        default:
            return;
    }
}

void ShrineForm::ContList() {
    if (m_ListFilled || !_rewardScrollList || !_rewardScrollList->ContLoadMain()) return;
    m_ListFilled = true;
    _rewardScrollList->SetItemList(
        static_cast<int32_t>(m_ShrineData->shopList.size()),
        [data = m_ShrineData](int32_t i) -> ScrollValue { return &data->shopList[static_cast<size_t>(i)]; }, true);
    _rewardScrollList->SetEnableScrollH(false);
}

// Whatever opens gives the touches back when it closes.
void ShrineForm::Pushed(eUiBtnType type) {
    switch (type) {
        case Btn::Btn00:
            return PushVisitBtn();
        case Btn::Btn01:
            return PushOfferingBtn();
        case Btn::Btn02:
            return PushBenefitsBtn();
        case Btn::Btn03:
            if (ShowInfo()) return;
            break;
        case Btn::Btn04:
            return GachaBanner();
        default:
            break;
    }
    SetActive(true);
}

// --- What is there to do

std::string ShrineForm::CountText(int32_t count) {
    if (count >= 1000) return "999+";
    const std::string digits = ToText(count);
    return std::string(digits.size() < 3 ? 3 - digits.size() : 0, ' ') + digits;
}

void ShrineForm::UpdateLayout() {
    auto &visit = Ui(Part::VISIT), &shrine = Ui(Part::SHRINE), &benefits = Ui(Part::BENEFITS);
    const int32_t items = GameUser::GetOwnerItemNumFromDbId(ShrineMenu::OFFERING_ITEM_ID);
    const bool canVisit = GameUser::EnableShrineVisit(), canOffer = GameUser::EnableShrineOffering() && items > 0;
    visit.SetButtonForceOff(Btn::Btn00, canVisit);
    Ui(Part::BALLOON_VISIT).SetActive(canVisit);
    UpdateVisitBalloon();
    if (!canVisit && !m_VisitEffect) {
        const Vec2 at = shrine.GetLayerAppPos("sw_set_m_shrine_cc_base_m_shrine_effect_position");
        m_VisitEffect = EffectManager::SetEffectReqCanvas(EffectDefine::EFF_SHRINE_VISIT, at.x, at.y,
                                                          EffectManager::eEffectLayer::CANVAS_UI_OVER);
    }

    visit.SetButtonForceOff(Btn::Btn01, canOffer);
    auto& balloon = Ui(Part::BALLOON_OFFERING);
    balloon.SetActive(canOffer);
    balloon.SetLayerDisp(BONUS, false);
    balloon.SetText(10, ComMes(common_ShrineBenefitsPoint, {m_ShrineData->baseOfferingPoint}));
    visit.SetText(5, ComMes(common_ShrineOfferringItemNum, {CountText(items)}));
    shrine.SetLayerDisp("sw_set_m_shrine_cc_base_img_m_shrine_offericon", !GameUser::EnableShrineOffering());

    benefits.SetText(2, ComMes(common_ShrineBenefitsListTitle));
    benefits.SetText(3, ComMes(common_ShrinePointName));
    benefits.SetText(4, ComMes(common_ShrineBenefitsPointNum, {CountText(ShrineMenu::Points())}));
    if (m_ListFilled) _rewardScrollList->ForceUpdateCells();
}

void ShrineForm::UpdateVisitBalloon() {
    const DateTime now = GameClock::ServerNow();
    int32_t points = m_ShrineData->baseVisitPoint;
    bool boosted = false;
    for (auto& boost : m_ShrineData->shrinePointBoostList)
        if (boost.startDt < now && now < boost.endDt) points += boost.boostPoint, boosted = true;
    auto& balloon = Ui(Part::BALLOON_VISIT);
    balloon.SetText(10, ComMes(boosted ? common_ShrineBenefitsPointBoost : common_ShrineBenefitsPoint, {points}));
    balloon.SetOutline(boosted, "con_txt_10");
    balloon.SetLayerDisp(BONUS, boosted);
}

// The guide. False: it has no picture.
bool ShrineForm::ShowInfo() {
    auto pictures =
        ImageNameExtension::Guide(ImageName::Event::eFormat::ShrineTuto, BtlOtherData::SHRINE_TOP_INFO_IMAGE_ID01, 2);
    if (pictures.empty()) return false;
    MenuMan::MenuStackPush(New<MenuTutoPictureStack>(std::move(pictures)));
    return true;
}

// --- Back to the town: the camera flies home

void ShrineForm::PrevStep() {
    if (MenuMan::FindStackType<MenuTutoPictureStack>() || std::exchange(m_Left, true)) return;
    m_BackKey.Block();
    if (MenuHomeStack::Mission_to_TownFlag) {
        MenuHomeStack::TownMode = false;
        return SceneHome::PrevTransition();
    }
    MenuMan::MenuStackPop(MenuMan::FindStackType<ShrineStack>());
    GameSound::Instance()->PlayBgmHome();
    MenuHome2::AllLayoutInOutAnim(true);
    MenuHome2::MoveShrineCamera(false);
}

// --- An offer

void ShrineItemCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_shrine/sub_m_shrine_item_layout_root");
    _itemLayout = New<CardItemLayout>();
    _itemLayout->SetLayout();
}
bool ShrineItemCell::IsReady() { return UiScrollCell::IsReady() && _itemLayout->GetIsReadyLayout(); }
void ShrineItemCell::Release() {
    UiScrollCell::Release();
    if (_itemLayout) _itemLayout->ReleaseLayout();
}

void ShrineItemCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr Color GREY{0.5f, 0.5f, 0.5f, 1};
    const Offer& offer = **item.Get<const Offer*>();
    const bool enough = ShrineMenu::Points() >= offer.price;
    m_UiObject->SetAddLayout("res_card_item_05", _itemLayout->RootLayout());
    m_UiObject->SetText(
        0, ComMes(enough ? common_ShrineBenefitsItemNeedPointEnable : common_ShrineBenefitsItemNeedPointDisable,
                  {offer.price}));
    _itemLayout->SetRewardItem(eRewardKind::ITEM, offer.rewardValue);
    _itemLayout->SetItemNumTxt(offer.rewardCount > 1 ? ComMes(common_ItemNum, {offer.rewardCount}) : "");
    _itemLayout->RootLayout()->SetLayerColor("sub_res_card_item_res_item", enough ? Color{1, 1, 1, 1} : GREY);
    _itemLayout->SetBtnAct([id = offer.rewardValue](int32_t) {
        if (auto* status = MenuUiStatusItem::Instance())
            status->Open(id, false, MenuUiStatusItem::eCanvasType::OVER, false);
    });
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
