#include "features/salon/entrance/SalonFormTimeTable.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/scene/SceneObject.h"
#include "features/salon/data/SalonNetData.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using eParam = ParamSalonHostess::eParam;

static constexpr const char* WINDOW = "root_m_guild_club_tt_sw_set_m_guild_club_tt";

// --- A row

SalonTimeTablePanelInfo::Days SalonTimeTablePanelInfo::WorkDays(
    const NetZoveradClubGetZoveradClubInfo::DecodeData& info, int32_t hostessId) {
    Days works{};
    int32_t pattern = info.pattern, week = info.week;
    for (bool& day : works) {
        auto plan = std::ranges::find_if(info.hostessWork,
                                         [&](auto& one) { return one.pattern == pattern && one.week == week; });
        if (plan != info.hostessWork.end())
            for (int32_t id :
                 {plan->hostessId1, plan->hostessId2, plan->hostessId3, plan->hostessId4, plan->hostessId5,
                  plan->hostessId6, plan->hostessId7, plan->hostessId8, plan->hostessId9, plan->hostessId10})
                day |= id == hostessId;
        if (++week < SalonDefine::WEEK_DAY_NUM) continue;
        week = 0;
        pattern = pattern % SalonDefine::TIME_SHIFT_PATTERN_NUM + 1;
    }
    return works;
}

void SalonTimeTablePanelInfo::SetData() {
    GameUiObject& panel = *m_PanelRes->UiObject();
    panel.SetText(0, m_HostessInfo->GetName());
    const Days works = WorkDays(*SalonNetData::NetSalonInfo(), m_HostessInfo->GetParam(eParam::ID));
    for (int32_t day = 0; day < SalonDefine::WEEK_DAY_NUM; ++day) {
        const std::string mark = "icon_0" + ToText(day + 1);
        panel.SetImageDisp(mark, works[size_t(day)]);
        panel.SetTextureSlice(mark, day == 0 ? "img_m_guild_club_tt_icon_on" : "img_m_guild_club_tt_icon");
    }
    if (auto* icon = panel.GetRawImageEx("res_card_i"); icon && m_HostessInfo->GetParam(eParam::PICTURE_ID) > 0)
        LayoutCache::GetIconChara(m_HostessInfo->GetParam(eParam::PICTURE_ID), icon);
}

// --- The window

Ptr<SalonFormTimeTable> SalonFormTimeTable::Setup(Ptr<SalonFwResBase> rootResource, PanelList panelList) {
    SetupBase(std::move(rootResource));
    m_PanelList = std::move(panelList);
    return this;
}

bool SalonFormTimeTable::IsInit() {
    m_UiObject = m_Resource->UiObject();
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::OVER);
    if (auto* scroll = m_UiObject->UiBase()->ScrollSp()) {
        const float height = static_cast<float>(m_PanelList.size()) * SalonDefine::TIME_TABLE_PANEL_INTERVAL;
        for (size_t i = 0; i < m_PanelList.size(); ++i) {
            m_PanelList[i]->SetData();
            scroll->AddView(m_PanelList[i]->PanelRes()->UiObject()->Root(), 0,
                            static_cast<float>(i) * SalonDefine::TIME_TABLE_PANEL_INTERVAL);
        }
        scroll->SetContentSize({scroll->RangeSize().x, height});
        scroll->EndAddView();
        if (scroll->m_scrollRect) scroll->m_scrollRect->m_Horizontal = scroll->m_scrollRect->m_Elastic = false;
    }
    const auto close = Late(this, &SalonFormTimeTable::CallbackClose);
    if (auto* shade = m_UiObject->GetRawImageEx("layer", "img_c_win_scr_bk")) {
        shade->SetRaycastTarget(true);
        shade->Owner()->GetOrAdd<EventTrigger>()->Add(ePointerEvent::UP, [close](auto&) { close(); });
    }
    m_UiObject->OnClick([close](auto*, auto& args) {
        if (args.BtnType() == eUiBtnType::Close) close();
    });
    for (auto& button : m_UiObject->ButtonList())
        if (button) button->SetOnClickSeReq(-1);
    SetHeader();
    return true;
}

// Today and the six days after it.
void SalonFormTimeTable::SetHeader() {
    constexpr int32_t DAY_NAMES = 1583, NOTE = 2362;
    const auto names = Split(GameMessage::GetComMes(DAY_NAMES), ',');
    const int32_t today = std::max(SalonNetData::NetSalonInfo()->week, 0);
    for (int32_t day = 0; day < SalonDefine::WEEK_DAY_NUM; ++day)
        m_UiObject->SetText(day, (day == 0 ? "<color=#ffe400>" : "<color=#ffffff>") +
                                     std::string(names[size_t(today + day) % names.size()]) + "</color>");
    m_UiObject->SetText(SalonDefine::WEEK_DAY_NUM, GameMessage::GetComMes(NOTE));
}

bool SalonFormTimeTable::MainUpdate() {
    (this->*m_Update)();
    return !m_End;
}

void SalonFormTimeTable::Open() { m_Update = &SalonFormTimeTable::UpdateOpen; }

void SalonFormTimeTable::UpdateOpen() {
    m_UiObject->SetActive(true);
    m_UiObject->SetLayerAnime(WINDOW, "go_in", "st_in", false);
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
    m_BackKey.Set(Late(this, &SalonFormTimeTable::CallbackClose));
    m_Update = &SalonFormTimeTable::UpdateMain;
}

void SalonFormTimeTable::CallbackClose() {
    if (m_Update != &SalonFormTimeTable::UpdateMain) return;
    m_UiObject->SetLayerAnime(WINDOW, "go_out", "st_out", false);
    GameSound::Instance()->PlaySeSys(eSeSys::CANCEL);
    m_Update = &SalonFormTimeTable::UpdateClose;
}

void SalonFormTimeTable::UpdateClose() {
    if (IsMoving(*m_UiObject, WINDOW)) return;
    m_BackKey.Clear();
    m_UiObject->SetActive(false);
    m_Update = &SalonFormTimeTable::UpdateWait;
}
