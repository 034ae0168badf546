/*
 * Loads the layouts for the talk, creates its form and then serves what the form asks for.
 * ResInsert has to come before FormInsert, which hands the loaders on. UpdateMain polls the form
 * and passes control to a chain of steps, either a server request or the reward badges. A chain
 * that succeeds clears the wish that started it before returning to UpdateMain, or the same wish
 * would be served again. When the form ends, the hostess's state is taken from the server data and
 * the form's choice of next menu is kept.
 */
#include "features/salon/talk/SalonMenuLecture.h"

#include "features/salon/net/SalonCom.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "framework/util/AllReady.h"
#include "scenes/GameSceneBase.h"
#include "ui/BoostForms.h"

namespace {
constexpr const char *m_LvUpPath = "Layout/m_guild_club/root_m_guild_club_lvup_layout_root",
                     *m_LecLinePath = "Layout/m_guild_club/sub_m_guild_club_lec_line_layout_root",
                     *m_PreIconPath = "Layout/m_guild_club/sub_m_guild_club_pre_icon_layout_root",
                     *m_OrderMenuPath = "Layout/m_guild_club/sub_m_guild_club_lec_menu_layout_root";
}  // namespace

SalonMenuLecture::SalonMenuLecture() = default;
SalonMenuLecture::~SalonMenuLecture() = default;

SalonMenuLecture::Loader SalonMenuLecture::Load(const char* path, SalonFwResBase::eCanvasType canvas) {
    return ResCreate<SalonFwResBase>()->Setup(path, SalonFwResBase::AnchorPosition::CENTER_CENTER, canvas);
}
void SalonMenuLecture::ResInsert() {
    m_LvupRes = Load(m_LvUpPath, SalonFwResBase::eCanvasType::UI);
    m_LecLineRes = Load(m_LecLinePath);
    for (int32_t i = 0; i < SalonDefine::PRESENT_FRAME_MAX; ++i) m_PreIconResList.push_back(Load(m_PreIconPath));
    for (int32_t i = 0; i < SalonDefine::ORDER_MAX; ++i) m_OrderMenuResList.push_back(Load(m_OrderMenuPath));
}

void SalonMenuLecture::FormInsert() {
    JobAdd(&SalonMenuLecture::JobExec);
    m_Form = FormCreate<SalonFormLecture>()->Setup(m_LvupRes, m_LecLineRes, m_PreIconResList, m_OrderMenuResList,
                                                   m_HostessInfo);
}

// One wish at a time.
void SalonMenuLecture::UpdateMain() {
    // The order is a ranking: of several wishes raised together the first is served, and the
    // others keep their flags until UpdateMain runs again. The end comes last, so it waits for
    // open wishes, and m_IsEnd lets it happen only once.
    if (m_Form->CreateBoost() >= 1) {
        m_Update = &SalonMenuLecture::UpdateCreateBoostResourceInit;
    } else if (m_Form->NetConnect()) {
        m_Update = &SalonMenuLecture::UpdateNetSendInitTalkSelect;
    } else if (m_Form->NetOrder()) {
        m_Update = &SalonMenuLecture::UpdateNetSendInitOrder;
    } else if (m_Form->NetPresent()) {
        m_Update = &SalonMenuLecture::UpdateNetSendInitPresent;
    } else if (m_Form->IsEnd() && !m_IsEnd) {
        TakeHostessState();
        m_MenuRet = m_Form->RetMenu();
        m_IsEnd = true;
    }
}

template <class T>
Ptr<T> SalonMenuLecture::Ask(Step wait) {
    // Fills in what the requests have in common and keeps the request in m_ComBase for the wait
    // step. The caller adds its own fields right after, within the same step.
    auto request = ComCreate<T>();
    request->m_HostessId = m_HostessInfo->m_HostessId;
    m_ComBase = request;
    m_Update = wait;
    return request;
}

void SalonMenuLecture::UpdateNetSendInitTalkSelect() {
    auto request = Ask<SalonComTalkSelect>(&SalonMenuLecture::UpdateNetSendWaitSolicit);
    // The two lists run in parallel: answer i belongs to talk i, so both must grow together. The
    // numbers are narrowed to 16 bits.
    std::vector<int16_t> talks, answers;
    for (auto& question : m_Form->UseSelectDataList()) {
        talks.push_back(static_cast<int16_t>(question.m_TalkNo));
        answers.push_back(static_cast<int16_t>(question.m_UserSelectNo));
    }
    request->m_AddIntimacy = ToInt(m_Form->MoodResult());
    request->TalkData(std::move(talks), std::move(answers));
}
void SalonMenuLecture::UpdateNetSendWaitSolicit() {
    if (!m_ComBase->IsReady()) return;
    if (GameSceneBase::ChkErrorAccess()) {
        m_Update = &SalonMenuLecture::UpdateNetError;
        return;
    }
    // The new state is taken over before the flag is cleared, so the form finds it in place when
    // it sees its request done. On an error neither happens.
    TakeHostessState();
    m_Form->SetNetConnect(false);
    m_Update = &SalonMenuLecture::UpdateMain;
}
// As the server has it. A new rank begins with its first talk.
void SalonMenuLecture::TakeHostessState() {
    auto* entry = SalonNetData::GetWorkingHostessInfo(m_HostessInfo->m_HostessId);
    if (!entry) return;
    // Compared before m_Rank is overwritten, or a change could not be seen. From rank 2 to 3 the
    // talk number returns to 0; within a rank it stays.
    if (entry->rank != m_HostessInfo->m_Rank) m_HostessInfo->m_TalkNo = 0;
    m_HostessInfo->m_Rank = entry->rank;
    m_HostessInfo->m_Level = entry->level;
    m_HostessInfo->m_Intimacy = entry->intimacy;
}

void SalonMenuLecture::UpdateNetSendInitOrder() {
    Ask<SalonComOrder>(&SalonMenuLecture::UpdateNetSendWaitOrder)->m_No = m_Form->OrderSelectNo();
}
void SalonMenuLecture::UpdateNetSendWaitOrder() {
    if (!m_ComBase->IsReady()) return;
    m_Form->SetNetOrder(false);
    m_Update = &SalonMenuLecture::UpdateMain;
}

void SalonMenuLecture::UpdateNetSendInitPresent() {
    Ask<SalonComPresent>(&SalonMenuLecture::UpdateNetSendWaitPresent)->m_ItemId = m_Form->PresentSelectId();
}
void SalonMenuLecture::UpdateNetSendWaitPresent() {
    if (!m_ComBase->IsReady()) return;
    if (GameSceneBase::ChkErrorAccess()) {
        m_Update = &SalonMenuLecture::UpdateNetError;
        return;
    }
    m_Form->SetNetPresent(false);
    m_Update = &SalonMenuLecture::UpdateMain;
}

// --- Badges on boosted rewards

void SalonMenuLecture::UpdateCreateBoostResourceInit() {
    // CreateBoost is a count as well as a wish: 3 loads three badge layouts. Badges of an earlier
    // round are dropped first, the forms before the layouts they were given.
    m_BoostFormList.clear();
    m_BoostResList.clear();
    for (int32_t i = 0; i < m_Form->CreateBoost(); ++i) m_BoostResList.push_back(ResCreate<BoostDtlRes>());
    m_Update = &SalonMenuLecture::UpdateCreateBoostResourceWait;
}
void SalonMenuLecture::UpdateCreateBoostResourceWait() {
    if (!AllReady(m_BoostResList)) return;
    // Badge i goes onto reward i. The shorter of the two lists sets the limit, so neither is read
    // past its end if the counts differ.
    for (size_t i = 0; i < m_BoostResList.size() && i < m_Form->BoostList().size(); ++i) {
        auto badge = FormCreate<BoostDtlForm>();
        m_BoostFormList.push_back(badge);
        badge->SetResBase(m_BoostResList[i]);
        m_Form->BoostList()[i]->SetAddView(m_BoostResList[i]->UiObject(), "sub_c_win_reward_c_parts_boost_dtl");
        badge->AddBoostType(BoostDtlForm::eBoostType::POINT_UP);
        badge->StartBoostAnime();
    }
    m_Form->SetCreateBoost(0);
    m_Update = &SalonMenuLecture::UpdateMain;
}
