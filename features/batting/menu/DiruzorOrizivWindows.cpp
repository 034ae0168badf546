#include "features/batting/menu/DiruzorOrizivWindows.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/RewardCard.h"
#include "ui/DiruzorOrizivUtil.h"

using Btn = eUiBtnType_;
using Windows = DiruzorOrizivWindows;

DiruzorOrizivTicketInfo::DiruzorOrizivTicketInfo(const BattingInfoList* course) {
    if (!course) return;
    for (auto [item, count] : {std::pair{course->useItemId, course->useCount}, {course->useItemId2, course->useCount2}})
        if (item > 0)
            m_ItemInfoList.push_back(
                {item, count, GameUser::GetOwnerItemNumFromDbId(item), DiruzorOrizivUtil::GetItemName(item)});
}
int32_t DiruzorOrizivTicketInfo::GetUseItemIdx() const {
    const auto found = std::ranges::find_if(m_ItemInfoList, [](auto& item) { return item.have_num >= item.use_num; });
    return found == m_ItemInfoList.end() ? -1 : static_cast<int32_t>(found - m_ItemInfoList.begin());
}

namespace {
std::string CourseName(const BattingInfoList* course) {
    auto* param = DiruzorOrizivMgr::GetCourseParam(course);
    return param ? param->m_CourseName : "";
}
std::string CountText(int32_t count) { return count > 999 ? "999+" : ToText(count); }

// A window that tells which button closed it, with cards in numbered places.
class BattingWindowForm : public HomeWindowForm {
public:
    BattingWindowForm(const std::string& layout, Windows::Chosen chosen) : HomeWindowForm({"m_event_bat/" + layout}) {
        Gone = [button = m_Button, chosen = std::move(chosen)] {  // the window itself may be gone, too
            if (chosen) chosen(*button);
        };
    }
    void ContRelease() override {
        for (auto& card : m_Cards) card.Release();
        m_Cards.clear();
        HomeWindowForm::ContRelease();
    }

protected:
    bool IsFilled() const override {
        return std::ranges::all_of(m_Cards, [](auto& card) { return card.IsReady(); });
    }
    void PushBtn(eUiBtnType type) override { *m_Button = type, Close(); }
    void AddCard(const std::string& place, int32_t kind, int32_t value) {
        m_Cards.emplace_back().Load();
        m_Shown.push_back({place, kind, value});
    }
    void FillList() override {
        for (size_t i = 0; i < m_Cards.size(); ++i) {
            m_Cards[i].AddTo(Window(), m_Shown[i].place);
            m_Cards[i].Show(m_Shown[i].kind, m_Shown[i].value);
        }
    }

private:
    struct Shown {
        std::string place;
        int32_t kind, value;
    };
    const std::shared_ptr<eUiBtnType> m_Button = std::make_shared<eUiBtnType>(Btn::Close);
    std::vector<RewardCard> m_Cards;
    std::vector<Shown> m_Shown;
};

class DiruzorOrizivPracticeStartConfirmForm : public BattingWindowForm {
public:
    DiruzorOrizivPracticeStartConfirmForm(const BattingInfoList& course, Windows::Chosen chosen)
        : BattingWindowForm("root_m_event_bat_start_cc", std::move(chosen)), m_Course(course), m_Tickets(&course) {}

protected:
    void Fill() override {
        auto& window = Window();
        const int32_t use = m_Tickets.GetUseItemIdx();
        window.SetText(0, ComMes(2267, {CourseName(&m_Course)}));
        window.SetText(1, ComMes(2271));
        if (!m_Tickets.m_ItemInfoList.empty()) {
            const auto& item = m_Tickets.m_ItemInfoList[static_cast<size_t>(std::max(use, 0))];
            if (use >= 0)
                window.SetText(1, ComMes(2270, {CountText(item.have_num), CountText(item.have_num - item.use_num)}));
            window.SetText(3, ComMes(2273, {item.use_num}));
            AddCard("temp_res_card_item_00", eRewardKind::ITEM, item.item_id);
        }
        // The first time costs nothing.
        const bool free = m_Course.firstFlg != 0;
        if (free) window.SetText(1, ""), window.SetText(3, ComMes(2274));
        window.SetText(2, ComMes(2272));
        window.SetText(4, ComMes(2274));
        window.SetText(5, ComMes(2275));
        window.SetBtnText(Btn::Btn00, ComMes(2268));
        window.SetBtnText(Btn::Btn01, ComMes(2269));
        window.SetButtonForceOff(Btn::Btn00, use >= 0 || free);
    }

private:
    const BattingInfoList m_Course;
    const DiruzorOrizivTicketInfo m_Tickets;
};

class DiruzorOrizivResultForm : public BattingWindowForm {
public:
    DiruzorOrizivResultForm(int32_t homeRuns, int32_t twoBreaks, std::optional<NetBattingEndBatting::DecodeData> reply,
                            bool retry, Windows::Chosen chosen)
        : BattingWindowForm(reply ? "root_m_event_bat_result_cc" : "root_m_event_bat_result_trn_cc", std::move(chosen)),
          m_HomeRuns(homeRuns),
          m_TwoBreaks(twoBreaks),
          m_Retry(retry),
          m_Reply(std::move(reply)) {}

protected:
    void Fill() override {
        constexpr size_t PLACES = 8;
        auto& window = Window();
        auto* mgr = DiruzorOrizivMgr::Instance();
        const std::pair<int32_t, std::string> always[] = {
            {0, ComMes(2241, {CourseName(mgr ? mgr->PlayCourse() : nullptr)})},
            {1, ComMes(2260)},
            {2, ToText(m_HomeRuns)},
            {5, ComMes(2261)},
            {6, ToText(m_TwoBreaks)},
            {m_Reply ? 12 : 7, ComMes(2264)}};
        for (auto& [number, text] : always) window.SetText(number, text);
        window.SetTextureSlice("img_m_event_bat_mode_label_01",
                               "img_m_event_bat_mode_label_0" + ToText((mgr ? mgr->GetPlayCourseLevel() : 0) + 1));
        window.SetBtnText(Btn::Btn00, ComMes(2262));
        window.SetBtnText(Btn::Btn01, ComMes(2263));
        window.SetButtonVisible(Btn::Btn00, m_Retry);
        if (!m_Reply) return;
        window.SetText(4, ComMes(2240, {m_Reply->hrNumPoint}));
        window.SetText(8, ComMes(2240, {m_Reply->twoBreakPoint}));
        window.SetText(9, DiruzorOrizivUtil::GetItemName(m_Reply->getItemId));
        window.SetText(10, ComMes(2240, {m_Reply->hrNumPoint + m_Reply->twoBreakPoint}));
        window.SetText(13, ComMes(2265));
        AddCard("res_card_item_00", eRewardKind::ITEM, m_Reply->getItemId);
        for (size_t i = 0; i < PLACES; ++i) {
            const auto number = static_cast<int32_t>(i);
            const bool there = i < m_Reply->rewardList.size();
            window.SetText(20 + number, there ? "×" + UtilGame::GetNumberMsgComma(m_Reply->rewardList[i].count) : "");
            if (there)
                AddCard("reward_" + ToTextPadded(number, 2), m_Reply->rewardList[i].kind, m_Reply->rewardList[i].value);
        }
    }

private:
    const int32_t m_HomeRuns, m_TwoBreaks;
    const bool m_Retry;
    const std::optional<NetBattingEndBatting::DecodeData> m_Reply;
};

class DiruzorOrizivRewardListForm : public BattingWindowForm {
public:
    DiruzorOrizivRewardListForm() : BattingWindowForm("root_m_event_bat_reward_list_cc", {}) {}

protected:
    void Fill() override {
        constexpr size_t ITEM_DISP_MAX = 5;
        auto& window = Window();
        window.SetText(0, ComMes(2248));
        window.SetText(1, ComMes(2249));
        for (int32_t i = 0; i < DiruzorOrizivDefine::COURSE_MAX; ++i) {
            auto* course = DiruzorOrizivMgr::GetBattingInfoListByIdx(i);
            auto* param = DiruzorOrizivMgr::GetCourseParam(course);
            window.SetText(10 + i, CourseName(course));
            window.SetText(14 + i, param ? param->m_CourseDoc : "");
            for (size_t j = 0; j < ITEM_DISP_MAX; ++j) {
                const bool there = course && j < course->clearRewardList.size();
                const int32_t place = i * static_cast<int32_t>(ITEM_DISP_MAX) + static_cast<int32_t>(j);
                window.SetText(20 + place, there ? ComMes(743, {course->clearRewardList[j].count}) : "");
                if (there)
                    AddCard("reward_" + ToTextPadded(place, 2), course->clearRewardList[j].kind,
                            course->clearRewardList[j].value);
            }
        }
    }
};

class BattingWindowStack : public HomeWindowStack {
public:
    explicit BattingWindowStack(std::function<Ptr<HomeWindowForm>()> make) : m_Make(std::move(make)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override { return m_Make(); }

private:
    std::function<Ptr<HomeWindowForm>()> m_Make;
};
template <class Form, class... A>
void Open(A... arguments) {
    MenuMan::MenuStackPush(New<BattingWindowStack>([=]() -> Ptr<HomeWindowForm> { return New<Form>(arguments...); }));
}
}  // namespace

void Windows::OpenPracticeStartConfirm(const BattingInfoList& course, Chosen chosen) {
    Open<DiruzorOrizivPracticeStartConfirmForm>(course, chosen);
}
void Windows::OpenRewardList() { Open<DiruzorOrizivRewardListForm>(); }
void Windows::OpenResult(int32_t homeRuns, int32_t twoBreaks, const NetBattingEndBatting::DecodeData* reply, bool retry,
                         Chosen chosen) {
    Open<DiruzorOrizivResultForm>(homeRuns, twoBreaks, reply ? std::optional(*reply) : std::nullopt, retry, chosen);
}
