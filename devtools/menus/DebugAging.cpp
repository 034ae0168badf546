/*
 * Plays the game by itself by making up touches. AgingDriver::Update runs the cycle: TouchPos
 * picks a set of places, DebugTouch gives them to the input manager, and ContMain sends touches
 * that lie over the canvas to AgingInputModule, which reports them as fingers going down, moving
 * and up. A set is followed by a pause, but a long press or swipe is first held for some frames.
 * Its length is shared state: LongPress and Swipe set m_LongTouchFrame, while the driver counts up
 * to it and clears it.
 */
#include "devtools/menus/DebugAging.h"

#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/device/PlayScript.h"
#include "engine/scene/ScenePlayer.h"
#include "features/gacha/MenuGachaPerformance.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"

namespace {
using Tab = SceneHome::SceneTab;

std::optional<Vec3> MiddleOf(const std::string& name) {
    const auto found = PlayScript::Shown(name);
    if (found.empty()) return {};
    const Vec2 middle = PlayScript::Middle(*found[0]);
    return Vec3{middle.x, middle.y, 0};
}
Vec3 Anywhere(Vec2 from, Vec2 to) {
    const float x = RandomFloat(from.x, to.x);
    return {x, RandomFloat(from.y, to.y), 0};
}
Vec3 Anywhere() { return Anywhere({}, SystemManager::ScreenSize); }
}  // namespace

void DebugAging::SetRandomMaxMinCache(float minX, float minY, float maxX, float maxY) {
    m_cacheRandomMinPos = {minX, minY}, m_cacheRandomMaxPos = {maxX, maxY};
    if (SystemManager::iPhoneXFlg) {  // beside the notch
        // On a screen of 2000 by 1000 both sides move in by 144 and the lower y bound rises by
        // 100; the upper y bound stays as given.
        const Vec2 size = SystemManager::ScreenSize;
        m_cacheRandomMinPos += Vec2{size.x * 0.072f, size.y * 0.1f};
        m_cacheRandomMaxPos.x -= size.x * 0.072f;
    }
    m_cachePosTouch = true;
}
void DebugAging::ResetCache() {
    m_cacheRandomMinPos = {}, m_cacheRandomMaxPos = SystemManager::ScreenSize;
    m_cachePosTouch = false;
}

// Only the 31st look that sees it presses: what it says can be read, and pictures show it.
DebugAging::Point DebugAging::DialogButton() {
    using Size = GameUiDialogMain::eDialogSize;
    using Set = GameUiDialogMain::eBtnSet;
    constexpr int32_t PATIENCE = 30;
    auto* dialog = GameUiDialogMain::Instance();
    const Set set = dialog && dialog->GetDialogOpen() ? dialog->GetDialogBtnSet() : Set::NONE;
    if (set != Set::OK_ONLY && set != Set::YES_NO) {
        m_DialogCount = 0;
        return {};
    }
    if (m_DialogCount < PATIENCE) {
        ++m_DialogCount;
        // No button yet, so TouchPos goes on to touch anywhere. A look is one call of TouchPos
        // that chose nothing else, not a frame: with the default pause of 5 a new set comes every
        // 6 frames, so at least 180 frames pass between the first look and the press.
        return {};
    }
    m_DialogCount = 0;
    const Size size = dialog->DialogData().m_DialogSize;
    if (size != Size::SIZE_L && size != Size::SIZE_M && size != Size::SIZE_S) return {};
    const std::string root = size == Size::SIZE_L ? "root_c_win_l" : size == Size::SIZE_M ? "root_c_win_m" : "root_c_win_s";
    const std::string button = set == Set::OK_ONLY ? "con_btn_ok" : RandomInt(0, 2) == 0 ? "con_btn_yes" : "con_btn_no";
    return MiddleOf(root + "_layout_root/" + button);
}

DebugAging::Point DebugAging::LongPress() {
    if (m_Setting.m_LongTouchCountMax == 0) return {};
    Point at;
    if (SceneHome::GetNowScene() == Tab::SCENE_UNIT_EDIT && RandomInt(0, 3) == 0)
        at = MiddleOf("root_m_soul_br_layout_root/con_btn_05");
    if (!at) at = Anywhere();
    m_LongTouchFrame = RandomInt(5, m_Setting.m_LongTouchCountMax);
    return at;
}

DebugAging::Point DebugAging::Swipe() {
    // The same method begins a swipe and carries it on; a length above 0 means one is running.
    // Each step starts from where the finger was last, and the final step stays in place. The
    // lever below, with -20 and 10 frames, thus moves 9 times, 180 in all, and rests on the tenth.
    if (m_LongTouchFrame >= 1) {
        auto* input = InputManager::Instance();
        auto* finger = input ? input->FindPrevTouchInfo(InputManager::AGING_FINGER_ID) : nullptr;
        const bool ends = m_LongTouchCount >= m_LongTouchFrame;
        if (ends) m_SwipeFlg = false;
        if (!finger) return Vec3{};
        return ends ? finger->nativePosition : finger->nativePosition + Vec3{m_SwipeDir.x, m_SwipeDir.y, 0};
    }
    Point start;
    if (SceneHome::GetNowScene() == Tab::SCENE_GACHA && MenuMan::FindStackType<MenuGachaPerformanceStack>()) {
        start = MiddleOf("root_m_gacha_ef_cc_layout_root/lever");
        if (!start) start = MiddleOf("root_m_gacha_ef_10_cc_layout_root/lever");
        // Leaves the length and the flag untouched, so no swipe begins and the caller can choose
        // something else.
        if (!start) return {};
        m_SwipeDir = {0, -20};
        m_LongTouchFrame = 10;
    } else {
        start = Anywhere();
        m_SwipeDir.x = RandomFloat(-50, 50);
        m_SwipeDir.y = RandomFloat(-50, 50);
        m_LongTouchFrame = RandomInt(5, 25);
    }
    m_SwipeFlg = true;
    return start;
}

void DebugAging::TouchAnywhere(Vec2 from, Vec2 to) {
    const bool several = RandomInt(0, 10) < 2;
    // The upper bound of RandomInt is excluded, hence the + 1: a setting of 2 gives one or two
    // fingers.
    for (int32_t rest = several ? RandomInt(1, m_Setting.m_MaxMultiTouchNum + 1) : 1; rest > 0; --rest)
        m_TouchPosList.push_back(Anywhere(from, to));
}

void DebugAging::TouchPos() {
    enum { BACK, HOME, LONG, SWIPE, SWIPE_TOO };
    m_TouchPosList.clear();
    m_AgingTouchFlg = true;
    Point chosen;
    if (!m_isEventCircling) {
        // Five of the twenty numbers ask for something special, two of them for a swipe; the other
        // fifteen, and a button that is not shown, fall through to the dialog and then to
        // anywhere.
        const int32_t kind = RandomInt(0, 20);
        chosen = kind == BACK                            ? MiddleOf("root_hd_tl_layout_root/con_btn_01")
                 : kind == HOME                          ? MiddleOf("root_hd_tr_layout_root/con_btn_06")
                 : kind == LONG                          ? LongPress()
                 : (kind == SWIPE || kind == SWIPE_TOO) ? Swipe()
                                                         : Point();
    } else {
        if (m_isEventCirclingNotTouch) return;
        if ((m_gachaSwipe || (m_eventCirclingSwipeUse && m_canEventCirclingSwipe)) && RandomInt(0, 3) == 0) {
            Swipe();
            return;
        }
        if (m_cachePosTouch) return TouchAnywhere(m_cacheRandomMinPos, m_cacheRandomMaxPos);
    }
    if (!chosen) chosen = DialogButton();
    if (chosen)
        m_TouchPosList.push_back(*chosen);
    else
        TouchAnywhere({}, SystemManager::ScreenSize);
}

void DebugAging::UpDataSwipe() { m_TouchPosList.assign(1, Swipe().value_or(Vec3())); }

void DebugAging::ContMain() {
    if (!m_AgingFlg) return;
    auto* input = InputManager::Instance();
    auto* module = ScenePlayer::FindFirst<AgingInputModule>();
    for (int32_t i = 0; input && module && i < input->TouchCount(); ++i)
        if (IsPointerOverUIObject(input->GetTouchInfo(i)->nativePosition.XY())) module->Proces(i);
    ++m_frame;
    if (input) input->Debug();
}
bool DebugAging::IsPointerOverUIObject(Vec2 position) { return Canvas::TopHit(position); }

void AgingInputModule::Proces(int32_t id) {
    auto* touch = InputManager::Instance() ? InputManager::Instance()->GetTouchInfo(id) : nullptr;
    if (!touch || touch->id < InputManager::AGING_FINGER_ID) return;  // the canvas hears of real fingers itself
    const Vec2 at = touch->nativePosition.XY();
    const bool known = m_Down.contains(touch->id);
    m_Down[touch->id] = at;
    Input::AddTouch(touch->id, known ? eTouchPhase::MOVED : eTouchPhase::BEGAN, at);
}
void AgingInputModule::Release() {
    // The map is emptied first, so each finger goes up once, at its last place, and the same id
    // begins anew next time.
    for (auto& [finger, at] : std::exchange(m_Down, {})) Input::AddTouch(finger, eTouchPhase::ENDED, at);
}

void AgingDriver::Awake() {
    Owner()->KeepOverScenes();
    // Update uses this module without asking whether it is there, so it must be added here.
    Owner()->Add<AgingInputModule>();
    m_Aging.StartAging();
}
void AgingDriver::Update() {
    auto* input = InputManager::Instance();
    if (!input) return;
    if (m_Aging.LongTouchFrame() > 0) {  // a swipe or a long press goes on
        m_Aging.SetLongTouchCount(m_Aging.LongTouchCount() + 1);
        if (m_Aging.IsSwipe()) m_Aging.UpDataSwipe();
        // Greater, not equal: with a length of 7 the counts 1 to 7 still touch, and 8 lifts the
        // finger. The pause set when the press was chosen starts only after that, as m_Wait stands
        // still meanwhile.
        if (m_Aging.LongTouchCount() > m_Aging.LongTouchFrame()) {
            m_Aging.SetLongTouchFrame(0);
            m_Aging.SetLongTouchCount(0);
            Get<AgingInputModule>()->Release();
        } else {
            input->DebugTouch(m_Aging.TouchPosList());
        }
    } else if (m_Wait > 0) {
        --m_Wait;
        // The first frame of the pause lifts the fingers, so a plain tap lasts one frame; later
        // calls in the same pause find none.
        Get<AgingInputModule>()->Release();
    } else {
        m_Aging.TouchPos();
        input->DebugTouch(m_Aging.TouchPosList());
        m_Wait = m_Aging.AgingSetting().m_TouchFrame;
    }
    m_Aging.ContMain();
}
