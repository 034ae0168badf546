#include "features/raid/RaidAppearBoss.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/raid/UtilRaid.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/UiButtonTypes.h"
#include "scenes/SceneHome.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/InputManager.h"

using Menu = RaidAppearBossMenu;
using Part = RaidAppearBossRes::ePart;

namespace {
using Canvas = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;
constexpr const char *FRAME = "root_m_raid_ef_cc1_img_m_raid_ef_bk_3",
                     *SMOKE = "root_m_raid_ef_cc2_img_m_raid_smoke_r3",
                     *TICKET = "sw_anim_m_raid_use_ticket_temp_res_card_item_01";
constexpr auto POOL = GameUiObject::PoolType::Resident;
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000001", nullptr, Canvas::BOTTOM, false, Anchor::CENTER_CENTER, false, POOL},
    {"m_raid_ef/root_m_raid_ef_cc2", nullptr, Canvas::BOTTOM, false, Anchor::CENTER_CENTER, false, POOL},
    {"m_raid_ef/root_m_raid_ef_cc1", nullptr, Canvas::UI, false, Anchor::CENTER_CENTER, false, POOL},
    {"m_raid_ef/root_m_raid_ef_tr", nullptr, Canvas::UI, true, Anchor::RIGHT_TOP, false, POOL}};
}  // namespace

RaidAppearBossRes::RaidAppearBossRes() : PartsRes(PARTS) {}
bool RaidAppearBossRes::IsResReady() {
    return PartsRes::IsResReady() && m_Boss.ContLoad() && DiruzorOrizivUtil::UiIsReady(m_Background);
}
void RaidAppearBossRes::ContInit() {
    constexpr int32_t BG_NUMBER = 300006;
    PartsRes::ContInit();
    m_Background = UtilRaid::LoadBackground((*this)[ePart::BG], BG_NUMBER);
}
void RaidAppearBossRes::Destroy() {
    m_Boss.Release();
    PartsRes::Destroy();
}

void RaidAppearBossMenuStack::MenuInsert() { MenuCreate<RaidAppearBossMenu>()->m_OnClose = m_OnClose; }

void Menu::ResInsert() {
    m_BarsHidden.Set(true);
    m_Res = ResCreate<RaidAppearBossRes>();
    if (const auto* boss = NetRaidCache::Instance()->raidBossList())
        m_Res->m_Boss.Create(boss->imageId, "event_raid_boss_appear");
    MenuHomeBase::ResInsert();
}

void Menu::FormInsert() {
    const auto* boss = NetRaidCache::Instance()->raidBossList();
    const bool ticket = boss && boss->findType == 1;
    auto &middle = (*m_Res)[Part::MIDDLE], &top = (*m_Res)[Part::TOP];
    ShowLevel(boss ? boss->bossLevel : 0);
    middle.SetText(0, ticket ? ComMes(common_RaidAppearBoss_UseBobTicket) : "");
    middle.SetLayerDisp("root_m_raid_ef_cc1_sw_anim_m_raid_use_ticket", ticket);
    UtilRaid::SetBobticketItemIcon(&middle, "res_item_0159", ticket);
    top.SetBtnText(eUiBtnType::Btn01, UiMes(ui_Skip));
    top.OnClick(Late(this, &Menu::End));
    Play(middle, FRAME);
    Play((*m_Res)[Part::LOW], SMOKE);
    if (ticket) Play(middle, TICKET);
    m_BackKey.Set(Late(this, &Menu::End));
}

void Menu::Play(GameUiObject& part, const char* layer) {
    ++m_Playing;
    part.SetSibilingLayerAnime(layer, "go_in", "st_in", false, {}, Late(this, [this] { --m_Playing; }));
}
// From the left, as many digits as there are.
void Menu::ShowLevel(int32_t level) {
    const std::string digits = ToText(std::clamp(level, 0, 999));
    for (int32_t i = 0; i < 3; ++i) {
        const std::string image = "img_m_raid_ef_num_" + ToText(2 - i);
        const bool shown = i < static_cast<int32_t>(digits.size());
        (*m_Res)[Part::MIDDLE].SetImageDisp(image, shown);
        if (shown) (*m_Res)[Part::MIDDLE].SetTextureSlice(image, std::string("img_m_raid_ef_num_") + digits[i]);
    }
}

void Menu::ContMain() {
    if (m_BaseMode != BASEMODE::MENU_IDLE) return;
    m_Res->m_Boss.ContLoad();
    if (!m_Opened) {
        if (!SceneHome::IsSeen()) return;
        m_Opened = true;
        for (auto sound : {eSeSys::NEW_CARD_APPEAR_01, eSeSys::NEW_CARD_APPEAR_02})
            GameSound::Instance()->PlaySeSys(sound);
    }
    auto* input = InputManager::Instance();
    const bool touched = input && input->GetTouchInfo(0) && input->GetTouchInfo(0)->isBegan();
    if (touched || m_Playing == 0) End();
}

void Menu::End() {
    if (!m_Opened || std::exchange(m_Ends, true)) return;
    m_BackKey.Clear();
    UtilRaid::Covered(Late(this, [this] {
        const auto close = m_OnClose;
        if (auto stack = MenuMan::FindStackType<RaidAppearBossMenuStack>()) MenuMan::MenuStackPop(stack);
        if (close) close();
    }));
}
