#include "features/gvg/lobby/GvGResultWindows.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"

using MVP = GvGResult::PersonalRecord::MVP;

// --- The best ones

void MenuGvGTopRecordCell::Create(const ScrollValue&) {
    Add("m_gvg_top/sub_m_gvg_top_unit_frm_s");
    m_CardI = AddCard();
}
void MenuGvGTopRecordCell::Ready() { m_UiObject->SetAddLayout("res_card_i", m_CardI->RootLayout()); }

void MenuGvGTopRecordCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    static constexpr struct {
        int32_t title, value;
    } KINDS[MVP::eItem::NUM] = {{1454, 1340}, {1455, 1341}, {1456, 1342}, {1457, 1341},
                                {1458, 1343}, {1459, 1341}, {2190, 1341}};
    constexpr int32_t SIZE = 18;
    const MVP& best = **item.Get<const MVP*>();
    const auto& kind = KINDS[best.m_item];
    const bool known = best.UserID >= 1;
    const std::string value =
        best.m_item == MVP::eItem::POINT ? UtilGame::GetNumberMsgComma(best.Value) : ToText(best.Value);
    m_UiObject->SetActive(true);
    m_UiObject->SetText(0, known ? best.UserName : ComMes(common_NobodyFits));
    m_UiObject->SetText(1, ComMes(kind.title));
    m_UiObject->SetText(2, known ? ComMes(kind.value, {value, SIZE}) : "");
    m_CardI->RootLayout()->SetActive(known);
    if (known) {
        m_CardI->SetExSkillStatus(best.exSkillStatus);
        m_CardI->SetUnitId(best.CharaID);
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void MenuGvGTopRecord::InitLayout() {
    auto& ui = Ui();
    const auto& own = m_GvGRecord.SocreOwner;
    for (auto [text, message] : {std::pair{22, 2377},
                                 {0, 1440},
                                 {1, 1441},
                                 {2, 1442},
                                 {4, 1447},
                                 {6, 1444},
                                 {8, 1443},
                                 {10, 1445},
                                 {12, 1446},
                                 {14, 1464},
                                 {15, 1441},
                                 {16, 1440},
                                 {17, 2190}})
        ui.SetText(text, ComMes(message));
    ui.SetText(3, ComMes(common_GvGTopRecordScoreValue_1, {UtilGame::GetNumberMsgComma(own.Point)}));
    ui.SetText(5, ComMes(common_RecoveryCount, {own.Counter}));
    ui.SetText(7, ComMes(common_AttackCount, {own.Attack}));
    ui.SetText(9, ComMes(common_Chain, {own.combo}));
    ui.SetText(11, ComMes(common_People, {own.Defeat}));
    ui.SetText(13, ComMes(common_DefenceCount, {own.defeatUserCounter}));
    ui.SetText(18, ComMes(common_DefenceCount, {own.countDefenseAlive}));
    ShowReward();

    const auto& best = m_GvGRecord.MVPList;
    const bool any = std::ranges::any_of(best, [](auto& one) { return one.UserID != 0; });
    ui.SetLayerDisp("sw_set_m_gvg_top_mvp_set_m_gvg_top_mvp_off", !any);
    CreateList<MenuGvGTopRecordCell>(MVP::eItem::NUM, 2);
    SetItems(any ? MVP::eItem::NUM : 0, [&best](int32_t i) -> ScrollValue { return &best[size_t(i)]; });
}
void MenuGvGTopRecord::ShowReward() {
    auto& ui = Ui();
    auto* picture = ui.GetRawImageEx("res_item_0004");
    const bool got = !m_GvGRecord.rewardList.empty();
    ui.SetText(19, got ? ComMes(common_ItemNum, {m_GvGRecord.rewardList[0].count}) : "");
    ui.SetText(20, got ? ComMes(common_MvpReward) : "");
    ui.SetImageDisp("res_item_0004", got);
    if (!got) return;
    const auto& reward = m_GvGRecord.rewardList[0];
    LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(reward.kind, reward.value), picture);
}

// --- Rank beside rank

void MenuGvGTopRankingInGuildCell::Create(const ScrollValue&) {
    Add("m_gvg_top/sub_m_gvg_top_unit_frm_l_01");
    m_SubMyLayout = Add("m_gvg_top/sub_m_gvg_top_unit_frm_m_01");
    m_SubEnemyLayout = Add("m_gvg_top/sub_m_gvg_top_unit_frm_m_00");
}
void MenuGvGTopRankingInGuildCell::Ready() {
    m_UiObject->SetAddView(m_SubMyLayout, "sub_m_gvg_top_unit_frm_l_01_sub_m_gvg_top_unit_frm_m_01");
    m_UiObject->SetAddView(m_SubEnemyLayout, "sub_m_gvg_top_unit_frm_l_01_sub_m_gvg_top_unit_frm_m_00");
}

void MenuGvGTopRankingInGuildCell::ShowMember(GameUiObject& ui, const GvGResult::RankingInGuildData::Score& score) {
    const auto times = [](int32_t name, int32_t count) { return ComMes(name) + ComMes(common_SupportCount, {count}); };
    ui.SetText(0, score.UserName);
    ui.SetText(
        2, ComMes(common_ThreeWords,
                  {ComMes(common_GvGTopRecordMVPScoreValue_1, {UtilGame::GetNumberMsgComma(score.Point)}),
                   ComMes(common_Beaten) + ComMes(common_BeatenPeople, {score.Defeat}), times(1468, score.Attack)}));
    ui.SetText(3,
               ComMes(common_FourWords, {times(1469, score.Counter), ComMes(common_Chain, {score.combo}),
                                         times(1470, score.defeatUserCounter), times(1471, score.countDefenseAlive)}));
}
void MenuGvGTopRankingInGuildCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& row = **item.Get<const GvGResult::RankingInGuildData*>();
    const bool medal = row.Rank >= 1 && row.Rank <= 3;
    m_UiObject->SetActive(true);
    m_UiObject->SetLayerDisp("sub_m_gvg_top_unit_frm_l_01_img_m_gvg_top_rank_00", medal);
    if (medal)
        m_UiObject->SetTextureSlice("img_m_gvg_top_rank_00", "img_m_gvg_top_rank_" + ToTextPadded(row.Rank - 1, 2));
    m_UiObject->SetText(4, medal ? "" : ComMes(common_ResultPlace, {row.Rank}));
    const bool own = row.ScoreOwner.UserID >= 1, enemy = row.ScoreEnemy.UserID >= 1;
    m_UiObject->SetImageDisp("img_m_gvg_hd_label_team", own);
    m_SubMyLayout->SetActive(own);
    m_SubEnemyLayout->SetActive(enemy);
    if (own) ShowMember(*m_SubMyLayout, row.ScoreOwner);
    if (enemy) ShowMember(*m_SubEnemyLayout, row.ScoreEnemy);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void MenuGvGTopRankingInGuild::InitLayout() {
    const auto& rows = m_GvGRankingInGuild;
    const bool own = std::ranges::any_of(rows, [](auto& row) { return row.ScoreOwner.UserID > 0; });
    const bool enemy = std::ranges::any_of(rows, [](auto& row) { return row.ScoreEnemy.UserID > 0; });
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_WorkOfToday));
    ui.SetText(1, !own && !enemy ? ComMes(common_NobodyJoined) : "");
    ui.SetText(2, own && !enemy ? ComMes(common_EnemyNotJoined) : "");
    ui.SetText(3, enemy && !own ? ComMes(common_ComradesNotJoined) : "");
    ui.SetText(5, ComMes(common_PlaceInGuild));
    CreateList<MenuGvGTopRankingInGuildCell>(6);
    SetItems(static_cast<int32_t>(rows.size()), [&rows](int32_t i) -> ScrollValue { return &rows[size_t(i)]; });
}
