#include "ui/home/HomeWindow.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "engine/base/Clock.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"
#include "ui/UiMenuBase.h"

void HomeWindowRes::ContLoad() {
    for (auto& name : m_Names)
        m_Parts.push_back(CreateUI("Layout/" + name + "_layout_root", eCanvasType::NONE, m_Parts.empty(),
                                   AnchorPosition::CENTER_CENTER, false, false, m_Pool));
}
void HomeWindowRes::Destroy() {
    HomeResBase::Destroy();
    m_Parts.clear();
}

namespace {
class MenuHomeWindow : public MenuHomeBase {
public:
    void ResInsert() override {
        m_Res = ResCreate<HomeWindowRes>();
        m_Res->m_Names = m_Form->m_Layouts;
        m_Res->m_Pool = m_Form->m_Pool;
        MenuHomeBase::ResInsert();
    }
    void FormInsert() override {
        FormAdd(m_Form);
        m_Form->SetResBase(m_Res);
    }
    Ptr<HomeWindowForm> m_Form;

private:
    Ptr<HomeWindowRes> m_Res;
};
}  // namespace

void HomeWindowStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    auto menu = MenuCreate<MenuHomeWindow>();
    menu->m_Form = CreateForm();
    menu->m_Form->m_Stack = this;
}

int32_t HomeWindowForm::OpeningSound() const { return eSeSys::WINDOW_OPEN; }
LayoutUGUIScrollSupport* HomeWindowForm::ScrollSupport() const { return Window().UiBase()->ScrollSp(); }
LayoutUGUIRuntime* HomeWindowForm::Runtime() const { return Window().UguiRuntime(); }
void HomeWindowForm::SetActive(bool active) {
    if (m_Res && !m_Res->m_Parts.empty()) Window().SetRaycastTargetTemp(active);
}

namespace {
// While its list is made, a window waits where nobody sees it.
void Move(const GameUiObject& window, float x) {
    if (auto* rect = window.Root()->GetRect()) rect->SetAnchoredPosition(rect->AnchoredPosition() + Vec2{x, 0});
}
constexpr float AWAY = 20000;
}  // namespace

// The window NAME comes and goes with its view `set_NAME`.
void HomeWindowForm::ContInitStart() {
    const std::string root = m_Layouts.front().substr(m_Layouts.front().find('/') + 1);
    auto& window = Window();
    m_Place.Open();
    m_Opened = Clock::GameSeconds();
    GameSound::Instance()->PlaySeSys(static_cast<eSeSys>(OpeningSound()));
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutLayer(m_Way.empty() ? root + "_set_" + root.substr(root.find('_') + 1) : m_Way);
    window.AfterClick(Late(this, &HomeWindowForm::PushAnyBtn));
    m_BackKey.Set(Late(this, [this] { PushAnyBtn(eUiBtnType::Close); }));
    Fill();
    Move(window, AWAY);
}

void HomeWindowForm::ContWaitMain() {
    if (m_Closing) {
        if (!m_Stack || !Window().ChkInOutAnimOutComp()) return;
        const auto gone = std::exchange(Gone, nullptr);
        MenuMan::MenuStackPop(std::exchange(m_Stack, nullptr));
        if (gone) gone();
        return;
    }
    // Nothing covers the screen below yet. But nobody is held up by a picture that comes late.
    if (!m_Shown && Clock::GameSeconds() < m_Opened + ComImageLoad::PATIENCE)
        GameUpdate::Instance()->SetCanvasRaycastOffReq();
    if ((m_ScrollList && !m_ScrollList->ContLoadMain()) || (!m_Shown && !IsFilled())) return;
    if (!std::exchange(m_Shown, true)) {
        FillList();
        Move(Window(), -AWAY);
        Window().SetInOutAnimInReq();
    }
    if (m_Place.HasTurned(m_Stack)) {
        Window().SetActive(!m_Place.IsCovered());
        if (!m_Place.IsCovered()) SeenAgain();
    }
    Cont();
}
void HomeWindowForm::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    HomeForm::ContRelease();
}

void HomeWindowForm::PushAnyBtn(eUiBtnType type) {
    if (!m_Shown || m_Closing) return;
    if (type != eUiBtnType::Close && type != eUiBtnType::Scr) return PushBtn(type);
    if (MayClose()) Close();
}
void HomeWindowForm::Close() {
    if (!m_Shown || std::exchange(m_Closing, true)) return;
    m_BackKey.Clear();
    Window().SetRaycastTargetTempOff();
    Window().SetInOutAnimOutReq();
}
