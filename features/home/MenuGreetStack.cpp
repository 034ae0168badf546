#include "features/home/MenuGreetStack.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/GameManager.h"
#include "game/UtilGame.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardLLayoutForm.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiSpine.h"
#include "ui/InputManager.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Obi = GreetLayoutRes::eObiLayout;

namespace {
bool IsForemost(const NetHomeGetHomeList::sAnnounceCharacterIdList& one) { return one.pickUpFlg == 1; }
constexpr const char* WINDOW_HINT = "sw_anim_home_menu_touch_btn_c_win_close_click_ef";
}  // namespace

void MenuGreetStack::MenuInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    MenuCreate<GreetLayoutMenu>()->m_CharacterList = m_CharacterList;
}

// --- The menu

void GreetLayoutMenu::ResInsert() {
    m_Cover.Set(true);
    m_GreetLayoutRes = ResCreate<GreetLayoutRes>();
    m_GreetLayoutRes->m_CharacterList = m_CharacterList;
    m_CardLRes = ResCreate<CardLLayoutRes>();
    m_CardLRes->Setup(CARD_L_LAYOUT, static_cast<int32_t>(m_CharacterList.size()), 1);
    MenuHomeBase::ResInsert();
}

void GreetLayoutMenu::FormInsert() {
    std::vector<Ptr<CardLLayoutForm>> cards;
    for (int32_t i = 0; i < m_CardLRes->ObjNum(); ++i) {
        cards.push_back(FormCreate<CardLLayoutForm>());
        cards.back()->SetLayout(m_CardLRes, i);
    }
    auto form = FormCreate<GreetLayoutForm>();
    form->SetResBase(m_GreetLayoutRes);
    form->m_CardL = std::move(cards);
    m_Cover.Set(false);
}

// --- The layouts

void GreetLayoutRes::ContLoad() {
    const auto create = [&](const char* path, AnchorPosition anchor = AnchorPosition::CENTER_CENTER,
                            bool touch = false) { return CreateUI(path, eCanvasType::NONE, touch, anchor); };
    m_Layout00Layout = create("Layout/m_greet/root_m_greet_00_cc_layout_root");
    m_Layout01Layout = create("Layout/m_greet/root_m_greet_01_cc_layout_root");
    m_Layout02Layout = create(AreAllForemost() ? "Layout/m_greet/root_m_greet_02_cc_layout_root"
                                               : "Layout/m_greet/root_m_greet_02_cc2_layout_root");
    m_ObiLayout = {create("Layout/m_greet/root_m_greet_line_tl_layout_root", AnchorPosition::LEFT_TOP),
                   create("Layout/m_greet/root_m_greet_line_br_layout_root", AnchorPosition::RIGHT_BOTTOM)};
    m_BGLayout = create("Layout/res_bg/root_res_bg_0000000_layout_root", AnchorPosition::CENTER_BOTTOM, true);
    m_Touch02Layout = create("Layout/m_greet/root_m_greet_02_win_close_cc_layout_root");
    for (auto& one : m_CharacterList)
        if (IsForemost(one))
            m_CardLayout.push_back(
                create("Layout/m_greet/sub_m_greet_card_layout_root", AnchorPosition::CENTER_CENTER, true));
        else
            m_CardSLayout.push_back(
                create("Layout/m_greet/sub_m_greet_card_s_layout_root", AnchorPosition::CENTER_CENTER, true));
    m_OneCardL = New<CardLLayout>();
    m_OneCardL->SetLayout(create(GreetLayoutMenu::CARD_L_LAYOUT), 0, RenderTextureMan::TYPE::CARD_LARGE);
}
bool GreetLayoutRes::AreAllForemost() const { return std::ranges::all_of(m_CharacterList, IsForemost); }
bool GreetLayoutRes::IsResReady() { return AllReady(m_ObiLayout) && HomeResBase::IsResReady(); }
void GreetLayoutRes::Destroy() {
    UtilGame::SafeRelease(m_OneCardL);
    HomeResBase::Destroy();
    m_Layout00Layout = m_Layout01Layout = m_Layout02Layout = m_BGLayout = m_Touch02Layout = nullptr;
    m_ObiLayout = {}, m_CardLayout.clear(), m_CardSLayout.clear();
}

// --- Setting up

void GreetLayoutForm::ContInitStart() {
    if (!m_Res) return;
    auto& res = *m_Res;
    m_BackKey.Set(Late(this, [this] { m_NextFlag = true; }));
    res.m_ObiLayout[Obi::TL_OBI]->SetInOutLayer("root_m_greet_line_tl_hude_l_00");
    res.m_ObiLayout[Obi::BR_OBI]->SetInOutLayer("root_m_greet_line_br_hude_r_00");
    res.m_Layout00Layout->SetInOutLayer("root_m_greet_00_cc_ef_white");
    res.m_Layout01Layout->SetInOutLayer("root_m_greet_01_cc_ef_white");
    res.m_Layout02Layout->SetInOutLayer(res.AreAllForemost() ? "root_m_greet_02_cc_sub_m_greet_card_0_00"
                                                             : "root_m_greet_02_cc2_sub_m_greet_card_0_03");
    res.m_Touch02Layout->SetInOutLayer("root_m_greet_02_win_close_cc_anim_c_win_close");
    res.m_Layout01Layout->SetSibilingLayerAnime("sw_anim_m_greet_ef_l_1", "s_00", "e_00", true);
    for (auto* layout : {res.m_Layout01Layout.Get(), res.m_Touch02Layout.Get()})
        layout->SetSibilingLayerAnime(WINDOW_HINT, "logo_act", "loen_act", true);
    using On = GameUpdateTypes::eCanvasType;
    if (auto* bar = HomeBottomButton::Instance()) bar->ChangeSetCanvas(On::TOP);
    for (auto* layout : {res.m_BGLayout.Get(), res.m_ObiLayout[0].Get(), res.m_ObiLayout[1].Get()})
        layout->SetCanvasType(On::TOP);
    res.m_Layout00Layout->SetCanvasType(On::OVER);
    for (auto* hidden : {res.m_Layout01Layout.Get(), res.m_Layout02Layout.Get(), res.m_Touch02Layout.Get()})
        hidden->SetActive(false);

    SetStep(eStep::CARD_LOAD);
    res.m_OneCardL->RootLayout()->SetActive(false);
    res.m_Layout01Layout->SetAddLayout("res_card_l", res.m_OneCardL->RootLayout());
    res.m_Layout01Layout->SetLayerDisp("root_m_greet_01_cc_set_m_greet_txt_2_win", false);
    res.m_Layout01Layout->SetText(4, ComMes(common_FightingPower));
    res.m_Layout01Layout->SetText(19, ComMes(common_NowInGacha));
    size_t large = 0, small = 0;
    for (size_t i = 0; i < m_CardL.size(); ++i) {
        const auto& one = m_Res->m_CharacterList[i];
        const bool foremost = IsForemost(one);
        auto& place = foremost ? res.m_CardLayout[large++] : res.m_CardSLayout[small++];
        place->SetAddLayout("res_card_l", m_CardL[i]->RootLayout());
        place->SetInOutLayer(foremost ? "sub_m_greet_card_res_card" : "sub_m_greet_card_s_res_card_s");
        place->SetInOutAnimReq("e_00", "e_00");
        place->SetActive(false);
        m_CardL[i]->SetUnitId(one.characterId);
    }
}

void GreetLayoutForm::ContRelease() {
    UtilGame::SafeRelease(m_Spine);
    HomeFormBase::ContRelease();
}

// --- Each frame

void GreetLayoutForm::ContWaitMain() {
    if (!m_Res) return;
    if (m_Spine) m_Spine->ContMain(true);
    const bool touched = InputManager::touchCount() > 0;
    if (GameUiDialogMain::Instance()->GetDialogOpen()) m_PrevTouch = false;
    if (m_PrevTouch && !touched) m_NextFlag = true;
    if (IsStepOver()) {
        if (m_Step == eStep::REPEAT_CHECK)
            NextCharacter();
        else if (m_Step != eStep::END)
            SetStep(static_cast<eStep>(m_Step + 1));
    }
    RevealCards();
    m_NextFlag = false;
    m_PrevTouch = touched;
}

bool GreetLayoutForm::Stands() {
    return HomeForm::Stands() && std::ranges::all_of(m_CardL, [](auto& card) {
               return !card->SpineLayout() || card->SpineLayout()->IsReady();
           });
}

bool GreetLayoutForm::IsStepOver() {
    auto& res = *m_Res;
    const auto still = [](auto& layout) { return !layout->ChkInOutAnimPlayingAll(); };
    constexpr int32_t TITLE_FRAMES = 10;
    switch (m_Step) {
        case eStep::CARD_LOAD:
            return Stands() && SceneHome::IsSeen();
        case eStep::TITLE_IN:
            return !GameManager::IsFadeAll() && still(res.m_Layout00Layout) && ++m_WaitCnt >= TITLE_FRAMES;
        case eStep::TITLE_OUT:
            return still(res.m_Layout00Layout);
        case eStep::READY_SPINE:
            if (!m_Spine || !m_Spine->IsReady()) return false;
            m_Spine->SetAlpha(0);
            return true;
        case eStep::CARD_CUTIN:
        case eStep::STATUS_OUT:
            return still(res.m_Layout01Layout);
        case eStep::REPEAT_CHECK:
            return m_NextFlag;
        case eStep::ALL_DISP:
            return !m_DispCardFlag_L && !m_DispCardFlag_S && std::ranges::all_of(res.m_CardLayout, still) &&
                   std::ranges::all_of(res.m_CardSLayout, still);
        case eStep::TOUCH_FINISH:
            if (m_NextFlag) GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
            return m_NextFlag;
        case eStep::FINISH:
            return still(res.m_Layout02Layout);
        default:
            return false;
    }
}

void GreetLayoutForm::NextCharacter() {
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    const auto& list = m_Res->m_CharacterList;
    const auto next =
        std::find_if(list.begin() + static_cast<ptrdiff_t>(std::min(m_Index + 1, list.size())), list.end(), IsForemost);
    if (next == list.end()) return SetStep(eStep::STATUS_OUT);
    m_Index = static_cast<size_t>(next - list.begin());
    SetStep(eStep::READY_SPINE);
}

void GreetLayoutForm::SetStep(eStep step) {
    auto& res = *m_Res;
    auto& sound = *GameSound::Instance();
    using On = GameUpdateTypes::eCanvasType;
    m_Step = step;
    switch (step) {
        case eStep::TITLE_IN:
            res.m_Layout00Layout->SetInOutAnimInReq();
            for (auto& band : res.m_ObiLayout) band->SetInOutAnimInReq();
            sound.PlaySeSys(eSeSys::LOGIN_BONUS);
            break;
        case eStep::TITLE_OUT:
            res.m_Layout00Layout->SetInOutAnimOutReq();
            break;
        case eStep::READY_SPINE:
            res.m_Layout00Layout->SetActive(false);
            LoadSpine();
            break;
        case eStep::CARD_CUTIN: {
            const int32_t id = m_Res->m_CharacterList[m_Index].characterId;
            res.m_Layout01Layout->SetActive(true);
            res.m_Layout01Layout->SetCanvasType(On::OVER);
            res.m_Layout01Layout->Root()->SetFirstSibling();
            SetUnitId(id);
            m_Spine->SetDispPos(GameParam::GetCharaFromDataId(id)->GetSpineNo(), "talk_scene_4");
            m_Spine->SetDepth(20);
            res.m_Layout01Layout->SetInOutAnimInReq();
            res.m_OneCardL->RootLayout()->SetActive(true);
            res.m_OneCardL->SetUnitId(id);
            sound.PlaySeSys(eSeSys::PENDAR_HAKEN_GO);
            m_Spine->MoveSpineAnim({1, 0, 0}, {0, 0, 0}, 0.2f, true);
            break;
        }
        case eStep::STATUS_OUT:
            if (m_Spine) m_Spine->MoveSpineAnim({0, 0, 0}, {-1, 0, 0}, 0.2f, false);
            res.m_Layout01Layout->SetInOutAnimOutReq();
            for (auto* places : {&res.m_CardLayout, &res.m_CardSLayout})
                for (auto& place : *places) place->SetInOutAnimReq("s_00", "s_00");
            break;
        case eStep::ALL_DISP:
            ShowAll();
            break;
        case eStep::TOUCH_FINISH:
            res.m_Touch02Layout->SetInOutAnimInReq();
            break;
        case eStep::FINISH:
            for (auto* layout : {res.m_Layout02Layout.Get(), res.m_Touch02Layout.Get(), res.m_ObiLayout[0].Get(),
                                 res.m_ObiLayout[1].Get()})
                layout->SetInOutAnimOutReq();
            for (auto& card : m_CardL) card->SetActiveFlg(false);
            break;
        case eStep::END:
            Leave();
            break;
        default:
            break;
    }
}

void GreetLayoutForm::Leave() {
    if (auto* bar = HomeBottomButton::Instance()) bar->ChangeSetCanvas(GameUpdateTypes::eCanvasType::OVER);
    m_BackKey.Clear();
    MenuMan::MenuStackPop();
}

void GreetLayoutForm::LoadSpine() {
    UtilGame::SafeRelease(m_Spine);
    m_Spine = New<GameUiSpine>(10, true, GameUiSpine::eCategory::Scene);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(
        asset, model, GameParam::GetCharaFromDataId(m_Res->m_CharacterList[m_Index].characterId)->GetSpineNo());
    m_Spine->InitModelStartAssetbundle(model, asset);
}

// --- All together

void GreetLayoutForm::ShowAll() {
    auto& res = *m_Res;
    auto& picture = *res.m_Layout02Layout;
    res.m_Layout01Layout->SetActive(false);
    for (auto* layout : {&picture, res.m_Touch02Layout.Get()})
        layout->SetActive(true), layout->SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
    picture.SetInOutAnimInReq();
    const auto large = static_cast<int32_t>(res.m_CardLayout.size()),
               small = static_cast<int32_t>(res.m_CardSLayout.size());
    for (int32_t i = 0; i < large; ++i)
        picture.SetAddLayout(
            large == 5 ? "sub_m_greet_card_5_" + ToTextPadded(i, 2)
                       : "sub_m_greet_card_" + ToText(large % 2) + "_" + ToTextPadded((large < 3 ? 1 : 0) + i, 2),
            res.m_CardLayout[size_t(i)]);
    for (int32_t i = 0; i < small; ++i)
        picture.SetAddLayout("sub_m_greet_card_s_" + ToText(small % 2) + "_" + ToTextPadded((6 - small) / 2 + i, 2),
                             res.m_CardSLayout[size_t(i)]);
    for (auto& card : m_CardL) card->SetActiveFlg(true);
    if (m_Spine) m_Spine->SetActiveFg(false);
    m_DispCardIndex = 0, m_AnimFrame = 0;
    m_DispCardFlag_L = large > 0, m_DispCardFlag_S = !m_DispCardFlag_L && small > 0;
}

void GreetLayoutForm::RevealCards() {
    auto& res = *m_Res;
    const bool large = m_DispCardFlag_L;
    auto& places = large ? res.m_CardLayout : res.m_CardSLayout;
    if (!large && !m_DispCardFlag_S) return;
    if (!large && std::ranges::any_of(res.m_CardLayout, [](auto& card) { return card->ChkInOutAnimPlayingAll(); }))
        return;
    if (++m_AnimFrame <= (large ? CARD_DISP_FRAME_L : CARD_DISP_FRAME_S)) return;
    if (large || m_DispCardIndex == 0)
        GameSound::Instance()->PlaySeSys(large ? eSeSys::NEW_CARD_APPEAR_01 : eSeSys::NEW_CARD_APPEAR_02);
    places[m_DispCardIndex]->SetActive(true);
    places[m_DispCardIndex]->SetInOutAnimReq("s_00", "e_00");
    m_AnimFrame = 0;
    if (++m_DispCardIndex < places.size()) return;
    m_DispCardIndex = 0;
    m_DispCardFlag_S = large && !res.m_CardSLayout.empty();
    m_DispCardFlag_L = false;
}

// --- What a character can do at full strength

void GreetLayoutForm::SetUnitId(int32_t id) {
    GameUiObject& sheet = *m_Res->m_Layout01Layout;
    const ParamChara& chara = *GameParam::GetCharaFromDataId(id);
    const ParamPerson* person = chara.GetPerson();
    const auto number = [&](int32_t item) { return chara.GetParam(item); };
    const int32_t limit = number(ParamChara::LIMIT_BREAK_MAX),
                  level = GameParam::GetUnitLevelMaxParam(number(ParamChara::RARITY), limit);
    sheet.SetTextureSlice("img_m_greet_rare_00", "img_m_greet_rare_" + ToTextPadded(number(ParamChara::RARITY), 2));
    for (int32_t text : {0, 1}) sheet.SetText(text, chara.GetTitleName());
    for (int32_t text : {2, 3}) sheet.SetText(text, chara.GetFullName());
    for (int32_t text : {20, 21}) sheet.SetText(text, ComMes(common_VoiceOf, {person ? person->GetVoiceActor() : ""}));
    for (auto [text, item] : {std::pair{6, ParamChara::HP},
                              {7, ParamChara::ATTACK},
                              {8, ParamChara::DEFENSE},
                              {9, ParamChara::ACT_GAUGE_SPEED}})
        sheet.SetText(text, chara.GetParamAddLevel(item, level, MAX_AWAKE_NUM, limit));
    sheet.SetTextureSlice("layer", "img_m_greet_name_" + ToTextPadded(number(ParamChara::TYPE), 2),
                          "img_m_greet_name_01");
    sheet.SetTextureSlice("img_c_parts_ico_style_l_01",
                          "img_c_parts_ico_style_l_" + ToTextPadded(number(ParamChara::TYPE), 2));
    sheet.SetTextureSlice("img_c_parts_ico_type_01",
                          "img_c_parts_ico_type_" + ToTextPadded(number(ParamChara::ATK_TYPE) + 1, 2));

    const auto skillLevel = [](const ParamSkill* skill) { return skill ? skill->MAXLEVEL() : 0; };
    const auto icon = [&](const char* name, bool known) {
        auto* image = sheet.GetRawImageEx(name);
        if (image) image->SetEnabled(known);
        return image;
    };
    const ParamSkill* skills[] = {GameParam::GetSkillFromDataIdOrNull(number(ParamChara::HEAT_ACTION_ID)),
                                  GameParam::GetSkillFromDataIdOrNull(number(ParamChara::SKILL_ATTACK_ID))};
    for (auto [skill, text, image] :
         {std::tuple{skills[0], 10, "img_c_parts_ico_ha_01"}, {skills[1], 13, "img_c_parts_ico_ha_02"}}) {
        sheet.SetText(text, skill ? skill->GetName() : "");
        sheet.SetText(text + 1, skill ? skill->GetContentText(skill->MAXLEVEL()) : "");
        auto* picture = icon(image, skill);
        if (skill) LayoutCache::GetIconSkill(skill->GetIconNo(), picture);
    }
    const int32_t heat = skills[0] ? -skills[0]->GetParam(ParamSkill::HEAT_GAUGE) / 100 : 0;
    sheet.SetText(12, heat >= 1 ? ToText(heat) : "");
    auto* leader = GameParam::GetLeaderAbilityFromDataIdOrNull(number(ParamChara::LEADER_SKILL_ID));
    sheet.SetText(15, leader ? leader->GetName() : "");
    sheet.SetText(16, leader ? leader->GetContentText(1, false) : "");
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(number(ParamChara::OUGI_ID));
    sheet.SetText(17, ougi ? ougi->GetName() : "");
    sheet.SetText(18, ougi ? ougi->GetContent(1) : "");
    auto* picture = icon("img_c_parts_ico_ha_03", ougi);
    if (ougi) LayoutCache::GetIconOugi(ougi->GetParam(ParamOugi::eParam::ICON_NO), picture);

    constexpr int32_t MAX_ABILITY_LEVEL = 5;
    int32_t abilities[5] = {};
    for (int32_t i = 0; i < 5; ++i) {
        const bool known = GameParam::GetAbilityFromDataIdOrNull(number(ParamChara::ABILITY_ID_A + 2 * i));
        abilities[i] = known ? MAX_ABILITY_LEVEL : 0;
    }
    const int32_t power = chara.GetBattlePower(
        level, MAX_AWAKE_NUM, limit, skillLevel(skills[0]), skillLevel(skills[1]), abilities[0], abilities[1],
        abilities[2], abilities[3], abilities[4], 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, nullptr);
    sheet.SetText(5, UtilGame::GetNumberMsgComma(power));
}
