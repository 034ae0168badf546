#include "features/quest/QuestDropBalloon.h"

#include "framework/layout/AbsoluteLayout.h"
#include "presentation/CardItemLayoutForm.h"
#include "ui/GameUiObject.h"

namespace {
constexpr const char *ICON = "sw_anim_m_quest_event_item_temp_res_card_item_00",
                     *PLACE = "sw_temp_res_card_item_00_res_card_item_00";
std::string Balloon(QuestDropBalloon::eSize size) {
    return size == QuestDropBalloon::eSize::SMALL ? "anim_m_quest_event_item_huki_s" : "anim_m_quest_event_item_huki";
}
}  // namespace

void QuestDropBalloon::Nest(GameUiObject& part, GameUiObject* card) { part.SetAddView(card, PLACE, ICON); }
void QuestDropBalloon::SetShown(GameUiObject& part, const std::string& layer, eSize size, bool shown) {
    part.SetLayerDisp(layer + "_" + Balloon(size), shown);
}

void QuestDropBalloon::Setup(GameUiObject* part, const std::string& layer, eSize size, Ptr<CardItemLayoutForm> card) {
    m_Part = part, m_Layer = layer, m_Size = size, m_Card = std::move(card);
    if (!part || !m_Card) return;
    m_Card->SetNeedFrame(false);
    if (m_Card->RootLayout()) Nest(*part, m_Card->RootLayout());
}

AbsoluteLayout* QuestDropBalloon::Icon() const { return m_Part ? m_Part->GetAbsoluteLayer(ICON) : nullptr; }
AbsoluteLayout* QuestDropBalloon::Bubble() const {
    const std::string name = Balloon(m_Size);
    return m_Part ? m_Part->GetAbsoluteLayer("sw_" + name + "_img" + name.substr(4)) : nullptr;
}

bool QuestDropBalloon::Draw(CardItemLayoutForm& card, const MenuQuest2Types::sDropItemData& drop) {
    if (drop.dropItemImageID > 0)
        card.SetEquipTextureId(drop.dropItemImageID);
    else if (drop.dropItemKind >= 0)
        card.SetRewardItem(drop.dropItemKind, drop.dropItemValue);
    else
        return false;
    card.SetRenderFlgRarePicture(false);
    return true;
}

void QuestDropBalloon::Show(bool shown, Drops drops, float clock) {
    m_Drops = std::move(drops);
    m_DropItemIndex = 0, m_DropItemChangeFlg = m_Opening = false, m_Clock = clock;
    if (!m_Part) return;
    SetShown(*m_Part, m_Layer, m_Size, shown);
    if (!shown) return;
    m_DropItemChangeFlg = m_Card && !m_Drops.empty() && Draw(*m_Card, m_Drops[0]) && m_Drops.size() > 1;
    Sway();
    StartIcon(clock);
}

void QuestDropBalloon::Sway() {
    auto* bubble = Bubble();
    if (!bubble) return;
    bubble->StartSiblingAnimLoop("logo_act", "loen_act");
    bubble->StartSiblingAnim([this](ViewBase& view) { view.FrameAnimation()->SetAnimCount(m_Clock); });
}
void QuestDropBalloon::StartIcon(float clock) {
    auto* icon = Icon();
    if (!icon) return;
    if (m_DropItemChangeFlg) {
        icon->StartAnimGoStop("s_01", "e_01");
        if (clock > 0) icon->FrameAnimation()->SetAnimCount(icon->SearchLabelTime("e_00") + clock);
    } else {
        icon->StartAnimLoop("s_00", "e_00");
        icon->FrameAnimation()->SetAnimCount(clock);
    }
}

void QuestDropBalloon::Open(float clock) {
    m_Clock = clock;
    if (auto* bubble = Bubble()) bubble->StartSiblingAnimGoStop("s_00", "e_00"), m_Opening = true;
}
void QuestDropBalloon::Hide() {
    m_Opening = false;
    if (auto* bubble = Bubble()) bubble->StartSiblingAnimGoStop("s_00", "s_00");
}

void QuestDropBalloon::Update() {
    if (!m_Part) return;
    if (m_Opening) {
        if (auto* bubble = Bubble(); bubble && bubble->IsPlaying()) return;
        m_Opening = false;
        Sway();
    }
    auto* icon = m_DropItemChangeFlg ? Icon() : nullptr;
    if (!icon || icon->IsPlaying()) return;
    m_DropItemIndex = (m_DropItemIndex + 1) % m_Drops.size();
    Draw(*m_Card, m_Drops[m_DropItemIndex]);
    StartIcon(0);
}
