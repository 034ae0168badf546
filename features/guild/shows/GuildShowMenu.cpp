#include "features/guild/shows/GuildShowMenu.h"

#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "engine/base/Late.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiSpine.h"
#include "ui/InputManager.h"

void GuildShowMenu::ResInsert() {
    m_Res = ResCreate<GuildLayoutRes>()->Setup(m_Layout, true);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, HISHO_SPINE_ID);
    constexpr int32_t CAMERA = 10;
    m_Spine = New<GameUiSpine>(CAMERA, true, GameUiSpine::eCategory::Scene);
    m_Spine->InitModelStartAssetbundle(model, asset);
    MenuHomeBase::ResInsert();
}

void GuildShowMenu::FormInsert() {
    m_BackKey.Set(Late(this, [this] { m_NextFlag = true; }));
    Ui().SetCanvasType(GameUiObject::eCanvasType::TOP);
    Ui().SetInOutLayer("show");
    Start();
    Ui().SetInOutAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::LOGIN_BONUS);
}

void GuildShowMenu::ContMain() {
    if (!m_Res || m_Step == END) return;
    m_Spine->ContMain(true);
    if (!m_Placed && m_Spine->IsReady()) {
        m_Placed = true;
        m_Spine->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
        m_Spine->SetDispPos(HISHO_SPINE_ID, "guild_show");
        m_Spine->SetDepth(20);
    }
    const bool touched = InputManager::touchCount() > 0;
    const bool next = std::exchange(m_NextFlag, false) || (std::exchange(m_PrevTouch, touched) && !touched);
    if (m_Step == LEAVING) {
        if (!Ui().ChkInOutAnimOutComp()) return;
        m_Step = END;
        return MenuMan::MenuStackPop();
    }
    ContShow();
    ++m_StepCnt;
    if (next && !GameUiDialogMain::Instance()->GetDialogInitialize()) Touched(m_StepCnt);
}

void GuildShowMenu::Finish() {
    if (m_Step != SHOWN) return;
    m_Step = LEAVING;
    m_Spine->SetActiveFg(false);
    Ui().SetInOutAnimOutReq();
}
void GuildShowMenu::ContRelease() {
    m_Step = END;  // a window over it may still be answered
    UtilGame::SafeRelease(m_Spine);
    m_BackKey.Clear();
}
