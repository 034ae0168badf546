#include "features/home/HomeLoginBonus.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/TexUVList.h"
#include "framework/screen/MenuButton.h"
#include "framework/util/GameSetting.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/ModSpine.h"
#include "presentation/RewardCard.h"
#include "ui/GameUiSpine.h"
#include "ui/home/HomeFade.h"

using Board = HomeLayoutRootRes::eLogbo;
using Type = eUiBtnType;

namespace {
constexpr int32_t DAYS = HomeLayoutRootRes::ROGBO_PANEL_NUM;
constexpr const char *LINE = "root_m_bonus_cc_set_m_bonus_mes", *LOGO = "sw_anim_m_bonus_logo_img_m_bonus_logo_00_ef";
}  // namespace

void HomeLoginBonus::PlayLogbo(const char* from, const char* to) {
    for (int32_t board : {Board::CENTER, Board::TOP, Board::RIGHT}) Logbo(board).SetInOutAnimReq(from, to);
}
HomeLoginBonus::Layout& HomeLoginBonus::TodaysStamp() const {
    return *m_HomeLayout->m_LoginBonusAnim[size_t(std::max(m_LogboDays - 1, 0) % DAYS)];
}

HomeLoginBonus::HomeLoginBonus(Ref<HomeLayoutRootRes> layouts, MenuButton& buttons)
    : m_HomeLayout(layouts), m_LogBoBGTexture(New<UiDLTexture>()) {
    static constexpr std::pair<int32_t, const char*> IN_OUT[] = {{Board::CENTER, "root_m_bonus_cc_anim_m_bonus_logo"},
                                                                 {Board::TOP, "root_m_bonus_tc_img_m_bonus_hd_base"},
                                                                 {Board::RIGHT, "root_m_bonus_tr_con_btn_00"}};
    for (auto [board, layer] : IN_OUT) Logbo(board).SetInOutLayer(layer);
    Logbo(Board::RIGHT).SetBtnText(Type::Btn00, UiMes(ui_LoginBonusSkip));
    Logbo(Board::CENTER).SetText(2, ComMes(common_DailyGift));
    auto& back = *m_HomeLayout->m_LoginBonusBgLayout;
    back.SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
    back.SetActive(false);
    back.SetInOutLayer("root_res_bg_0000000_set_res_bg_0000000");
    for (auto& layout : m_HomeLayout->m_LoginBonusRootLayout) {
        layout->SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
        layout->SetActive(false);
        buttons.AddButton(layout, {}, Late(this, &HomeLoginBonus::CallbacLoginLayoutAnimEnd), {});
    }
    auto& hint = Logbo(Board::BOTTOM);
    hint.SetSibilingLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
    hint.SetLayerDisp(GameSetting::ChkPhone() ? "root_m_bonus_anim_m_bonus_click" : "root_m_bonus_anim_m_bonus_touch",
                      false);
    for (int32_t i = 0; i < DAYS; ++i) {
        const auto at = static_cast<size_t>(i);
        auto &panel = *m_HomeLayout->m_LoginBonusPanel[at], &stamp = *m_HomeLayout->m_LoginBonusAnim[at];
        Logbo(Board::CENTER).SetAddLayout("sub_m_bonus_item_frame_" + ToTextPadded(i, 2), &panel);
        Logbo(Board::CENTER).SetAddLayout("sub_m_bonus_item_anim_" + ToTextPadded(i, 2), &stamp);
        panel.SetAddLayout("res_card_item", m_HomeLayout->m_LoginBonusChara[at]->RootLayout());
        panel.SetAddLayout("res_card_item", m_HomeLayout->m_LoginBonusItem[at]->RootLayout());
        m_HomeLayout->m_LoginBonusChara[at]->SetRaycastTarget(false);
        m_HomeLayout->m_LoginBonusItem[at]->SetRaycastTarget(false);
        stamp.SetInOutLayer("sw_anim_m_bonus_stamp_img_m_bonus_stamp_00");
    }
}

HomeLoginBonus::~HomeLoginBonus() = default;
void HomeLoginBonus::Release() {
    UtilGame::SafeRelease(m_LogBoBGTexture);
    UtilGame::SafeRelease(m_LogboSpine);
}

void HomeLoginBonus::ContMain() {
    if (m_LogboSpine) m_LogboSpine->ContMain(true);
    if (!m_LogboCloseFlg || Logbo(0).ChkInOutAnimPlayingAll()) return;
    m_LogboCloseFlg = false;
    for (auto& layout : m_HomeLayout->m_LoginBonusRootLayout) layout->SetActive(false);
}

void HomeLoginBonus::SetBonusLayoutVariable(int32_t bg_id, int32_t unit_id, int32_t days,
                                            std::vector<Bonus> reward_list, const std::string& message) {
    auto& board = Logbo(Board::CENTER);
    m_LogboDays = days;
    m_LogboList = std::move(reward_list);
    m_LogboUnitId = unit_id;
    auto* chara = GameParam::GetCharaFromDataId(unit_id);
    m_LogBoBGTexture->LoadAsyncBG("res_bg_" + ToTextPadded(bg_id, 7) + "_set",
                                  [back = m_HomeLayout->m_LoginBonusBgLayout](UiDLTexture* texture) {
                                      if (!back || !back->Root()) return;
                                      texture->GetTextureData(back->GetRawImageEx("img_res_bg_back"));
                                      back->SetImageDisp("img_res_bg_back", true);
                                  });
    UtilGame::SafeRelease(m_LogboSpine);
    m_LogboSpine = New<GameUiSpine>(-50, false, GameUiSpine::eCategory::Scene);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, chara->GetSpineNo());
    m_LogboSpine->InitModelStartAssetbundle(model, asset);
    board.SetText(0, chara->GetFullName());
    board.SetText(1, message);

    // One row of dots for odd numbers of pages and one for even ones; both are filled from the middle.
    const auto count = static_cast<int32_t>(m_LogboList.size()), pages = std::max(count - 1, 0) / DAYS + 1;
    const bool turns = count > DAYS;
    m_LogboDot.clear();
    for (int32_t row : {2, 1}) {
        const int32_t length = row == 2 ? 9 : 10, first = (length - 1) / 2;
        for (int32_t i = 0; i < length; ++i) {
            auto* dot = board.GetRawImageEx("img_m_unit_tab_base_0" + ToText(row) + "_" + static_cast<char>('a' + i));
            const bool used = (pages % 2 == 1) == (row == 2) && i >= first && i < first + pages;
            if (dot) dot->SetEnabled(used && turns);
            if (used) m_LogboDot.push_back(dot);
        }
    }
    board.SetSibilingLayerAnime("sw_anim_m_unit_arrow_con_btn_03", "logo_act", "loen_act", true);
    for (auto type : {Type::Btn02, Type::Btn03}) board.SetButtonVisible(type, turns);
    board.SetLayerDisp(LINE, false);
    const bool again = m_LogBoAnimStep == eLogInLayoutAnimStep::END;
    m_LogBoAnimStep = eLogInLayoutAnimStep::NONE;
    if (again) NextLoginBonusStep();  // the board is still up
    SetLogboPage((days - 1) / DAYS);
}

void HomeLoginBonus::ShowLogboReward(size_t panel, const Bonus& bonus) {
    const std::string count = RewardCount(bonus.kind, bonus.count, bonus.value);
    auto& chara = *m_HomeLayout->m_LoginBonusChara[panel];
    auto& item = *m_HomeLayout->m_LoginBonusItem[panel];
    const bool isChara = bonus.kind == eRewardKind::CHARA;
    chara.RootLayout()->SetActive(isChara);
    item.RootLayout()->SetActive(!isChara);
    if (isChara) {
        chara.SetUnitId(bonus.value);
        return chara.SetNumTxt(count);
    }
    item.SetRewardItem(bonus.kind, bonus.value);
    item.SetBtnAct(Late(this, &HomeLoginBonus::NextLoginBonusStep));  // like a touch beside it
    item.SetItemNumTxt(count);
}

void HomeLoginBonus::SetLogboPage(int32_t page) {
    auto& board = Logbo(Board::CENTER);
    m_LogboPageNum = page;
    for (int32_t i = 0; i < DAYS; ++i) {
        const auto at = static_cast<size_t>(i);
        const int32_t index = page * DAYS + i;
        const bool shown = index >= 0 && index < static_cast<int32_t>(m_LogboList.size());
        board.SetLayerDisp("sw_set_m_bonus_day_sub_m_bonus_item_frame_" + ToTextPadded(i, 2), shown);
        m_HomeLayout->m_LoginBonusPanel[at]->SetActive(shown);
        m_HomeLayout->m_LoginBonusAnim[at]->SetActive(shown);
        if (!shown) continue;
        const Bonus& bonus = m_LogboList[size_t(index)];
        const bool stamped =
            bonus.rewardFlg == 1 && (index + 1 != m_LogboDays || m_LogBoAnimStep > eLogInLayoutAnimStep::DISP);
        m_HomeLayout->m_LoginBonusAnim[at]->SetInOutAnimReq(stamped ? "e_00" : "s_00", stamped ? "e_00" : "s_00");
        ShowLogboReward(at, bonus);
        m_HomeLayout->m_LoginBonusPanel[at]->SetText(0, ComMes(common_DayNumber, {index + 1}));
    }
    auto* pictures = board.UguiRuntime() ? board.UguiRuntime()->m_uvMan.Get() : nullptr;
    for (size_t i = 0; i < m_LogboDot.size(); ++i)
        LayoutUGUIUtility::ShowSlice(
            m_LogboDot[i], pictures,
            static_cast<int32_t>(i) == page ? "img_m_unit_tab_base_01" : "img_m_unit_tab_base_00");
    board.SetButtonVisible(Type::Btn02, page != 0);
    board.SetButtonVisible(Type::Btn03, page + 1 < static_cast<int32_t>(m_LogboDot.size()));
}

bool HomeLoginBonus::IsReadyLogboSpine() const { return m_LogboSpine && m_LogboSpine->IsReady(); }

bool HomeLoginBonus::CheckLoginBonusMove() {
    using Step = eLogInLayoutAnimStep;
    bool goesOn = false;
    switch (m_LogBoAnimStep) {
        case Step::NONE:
        case Step::FADE:
            goesOn = true;
            break;
        case Step::MOJI_DISP:
            goesOn = std::ranges::none_of(m_HomeLayout->m_LoginBonusRootLayout,
                                          [](auto& layout) { return layout->ChkInOutAnimPlayingAll(); });
            break;
        case Step::DISP:
            goesOn = !m_LogboLogoAnim || !m_LogboLogoAnim->IsPlaying();
            break;
        case Step::SEAL_PUSH:
            m_SealCnt += GameUpdate::GetFrameSec();
            if (m_SealCnt > 0.6f && !std::exchange(m_SealFlg, true))
                GameSound::Instance()->PlaySeSys(eSeSys::REWARD_GET);
            goesOn = !TodaysStamp().ChkInOutAnimPlayingAll();
            break;
        case Step::END:
            UtilGame::SafeRelease(m_LogboSpine);
            return true;
        default:
            break;
    }
    if (goesOn) NextLoginBonusStep();
    return false;
}

void HomeLoginBonus::NextLoginBonusStep() {
    using Step = eLogInLayoutAnimStep;
    auto& board = Logbo(Board::CENTER);
    const auto pages = [&](bool touch) {
        for (auto type : {Type::Btn02, Type::Btn03}) board.SetButtonEnableTouch(type, touch);
    };
    switch (m_LogBoAnimStep) {
        case Step::NONE:
            m_HomeLayout->m_LoginBonusBgLayout->SetActive(true);
            m_HomeLayout->m_LoginBonusBgLayout->SetInOutAnimReq("e_00", "e_00");
            for (auto& layout : m_HomeLayout->m_LoginBonusRootLayout) layout->SetActive(true);
            break;
        case Step::FADE:
            if (!IsReadyLogboSpine()) return;  // nothing is seen yet that a touch could lead on
            m_LogboSpine->SetDispPos(GameParam::GetCharaFromDataId(m_LogboUnitId)->GetSpineNo(), "home_login_bonus");
            m_LogboSpine->SetAlpha(0);
            HomeFade::FadeOut();
            GameManager::FadeIn(0.15f);
            PlayLogbo("s_00", "e_00");
            break;
        case Step::MOJI_DISP:
            PlayLogbo("s_01", "e_01");
            pages(false);
            m_LogboLogoAnim = board.GetAbsoluteLayer(LOGO);
            board.SetSibilingLayerAnime(LOGO, "s_00", "e_00", false);
            GameSound::Instance()->PlaySeSys(eSeSys::LOGIN_BONUS);
            break;
        case Step::DISP:
            board.SetSibilingLayerAnime(LOGO, "e_00", "e_00", false);
            TodaysStamp().SetInOutAnimReq("s_00", "e_00");
            break;
        case Step::SEAL_PUSH:
            if (!std::exchange(m_PlaydVoiceFlg, true))
                GameSound::Instance()->PlayVoiceSecretary(eSysVoice::SYS_LOGIN, LOGBO_VOICE_ID);
            TodaysStamp().SetInOutAnimReq("e_00", "e_00");
            pages(true);
            if (m_LogboSpine) {
                m_LogboSpine->MoveSpineAnim({-12, 0, 0}, {0, 0, 0}, 0.2f, true);
                auto* blink = GameParam::GetSpineOtherTypeDataString(
                    GameParamEnums::eSpineOtherType::BLINK, GameParam::GetCharaFromDataId(m_LogboUnitId)->GetSpineNo());
                auto* object = m_LogboSpine->GetModSpineGameObject();
                if (auto* model = blink && object ? object->Get<ModSpine>() : nullptr)
                    model->SetBlinkData({blink->begin(), blink->end()});
            }
            m_SealCnt = 0, m_SealFlg = false;
            board.SetLayerDisp(LINE, true);
            break;
        case Step::END:
            return;
        default:
            break;
    }
    m_LogBoAnimStep = static_cast<Step>(m_LogBoAnimStep + 1);
}

void HomeLoginBonus::CallbacLoginLayoutAnimEnd(eUiBtnType type) {
    switch (type) {
        case Type::Scr:
            return NextLoginBonusStep();
        case Type::Btn00:
            m_LogBoAnimStep = eLogInLayoutAnimStep::END;
            return;
        case Type::Btn02:
            return SetLogboPage(m_LogboPageNum - 1);
        case Type::Btn03:
            return SetLogboPage(m_LogboPageNum + 1);
        default:
            return;
    }
}

void HomeLoginBonus::CloseLogboLayout() {
    PlayLogbo("s_02", "e_02");
    Logbo(Board::BOTTOM).SetActive(false);
    m_HomeLayout->m_LoginBonusBgLayout->SetActive(false);
    m_LogboCloseFlg = true;
}
