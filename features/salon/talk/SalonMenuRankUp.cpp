/*
 * Plays a rank-up layout and tells when it is over. ResInsert must run before FormInsert, which
 * hands the layout to the form; the menu's job then polls the form and takes over its return menu
 * at the end.
 */
#include "features/salon/talk/SalonMenuRankUp.h"

#include "ui/GameUiDialogMain.h"

static constexpr const char* EFFECT = "sw_anim_m_guild_club_rankup_txt_00_eff";

void SalonMenuRankUp::ResInsert() {
    m_Res = ResCreate<SalonFwResBase>()->Setup(m_RankUpPath, SalonFwResBase::AnchorPosition::CENTER_CENTER,
                                               SalonFwResBase::eCanvasType::UI);
}

void SalonMenuRankUp::FormInsert() {
    JobAdd(&SalonMenuRankUp::JobExec);
    m_Form = FormCreate<SalonFormRankUp>()->Setup(m_Res);
}

void SalonMenuRankUp::JobExec() {
    if (!m_Form->IsEnd()) return;
    m_IsEnd = true;
    m_MenuRet = m_Form->RetMenu();
}

Ptr<SalonFormRankUp> SalonFormRankUp::Setup(Ptr<SalonFwResBase> loader) {
    SetupBase(std::move(loader));
    return this;
}

// The two answer in opposite senses: IsInit is true once it is done, MainUpdate as long as there
// is more to wait for.
void SalonFormRankUp::JobExec() { Exec(&SalonFormRankUp::IsInit, &SalonFormRankUp::MainUpdate); }

bool SalonFormRankUp::IsInit() {
    if (!m_Resource->IsReady()) return false;
    m_UiObject = m_Resource->UiObject();
    // Without a UI object the effect is skipped, and only the dialog check remains.
    if (!m_UiObject) return true;
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::TOP);
    m_UiObject->SetActive(true);
    m_UiObject->SetLayerAnime(EFFECT, "s_00", "e_00", false);
    return true;
}

// Over when the effect has played and no dialog is up.
bool SalonFormRankUp::MainUpdate() {
    if (m_UiObject && IsMoving(*m_UiObject, EFFECT)) return true;
    m_End = GameUiDialogMain::Instance()->GetDialogCloseComp();
    return !m_End;
}
