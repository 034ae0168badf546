#include "devtools/scenes/ElementScene.h"

#include "engine/base/Number.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr const char* ICONS[] = {"star", "coin", "gem", "heart", "sword", "shield", "crown", "clock"};

class ElementSample : public Component {
public:
    void Awake() override {
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        m_Screen = GameUiObject::Create("Layout/samples/root_elements_layout_root", GameUpdate::eCanvasType::UI);
        for (int32_t i = 0; i < 12; ++i)
            m_Rows.push_back(
                GameUiObject::Create("Layout/samples/sub_elements_row_layout_root", GameUpdate::eCanvasType::NONE));
    }
    void Update() override {
        if (m_Filled || !m_Screen->ChkInitLayout()) return;
        m_Filled = true;
        m_Screen->SetInOutLayer("root_elements_set");
        m_Screen->SetInOutAnimInReq();
        m_Screen->SetButtonEnableTouchAndGray(eUiBtnType::Btn03, false);
        Listen(*m_Screen);
        auto* support = m_Screen->UiBase()->ScrollSp();
        for (auto& row : m_Rows) {
            auto number = static_cast<int32_t>(&row - m_Rows.data());
            support->AddViewV(row->Root(), 520, 84);
            row->SetText(0, "項目 " + ToText(number + 1));
            row->SetText(1, "押したまま動かすと一覧がスクロールします。");
            row->SetTextureSlice("icon", ICONS[number % std::size(ICONS)]);
            Listen(*row, number + 1);
        }
        support->EndAddView();
    }
    void OnDestroy() override {
        m_Screen->SetRelease();
        for (auto& row : m_Rows) row->SetRelease();
    }

private:
    // Says what happens to each button, and to which row.
    void Listen(GameUiObject& element, int32_t row = 0) {
        auto say = [this, row](const char* what) {
            return Bind([this, row, what](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
                m_Screen->SetText(0, (row ? "項目 " + ToText(row) : std::string("ボタン")) + what);
            });
        };
        for (auto& button : element.ButtonList()) {
            button->SetCallbackDown(say("を押しています"), row);
            button->SetCallbackExit(say("から指が離れました"), row);
            button->SetCallbackOnClick(say("を決定しました"), row);
            button->SetCallbackAnimEnd(
                Bind([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { Pressed(args); }), row);
        }
    }
    void Pressed(const UiButtonAnimeEventArgs& args) {
        if (args.Id()) return;
        if (args.BtnType() == eUiBtnType::Btn00) ++m_Count;
        if (args.BtnType() == eUiBtnType::Btn01) --m_Count;
        if (args.BtnType() == eUiBtnType::Btn02) {
            m_Locked = !m_Locked;
            m_Screen->SetButtonEnableTouchAndGray(eUiBtnType::Btn03, !m_Locked);
            m_Screen->SetBtnText(eUiBtnType::Btn02, m_Locked ? "解除する" : "ロックする");
            m_Screen->SetBtnText(eUiBtnType::Btn03, m_Locked ? "ロック中" : "使えます");
        }
        if (args.BtnType() == eUiBtnType::Close) m_Screen->SetInOutAnimOutReq();
        m_Screen->SetText(1, m_Count);
        m_Screen->SetSibilingLayerAnime("left_sign", "s_00", "e_00", false);
    }

    Ptr<GameUiObject> m_Screen;
    std::vector<Ptr<GameUiObject>> m_Rows;
    int32_t m_Count = 0;
    bool m_Filled = false, m_Locked = true;
};
}  // namespace

void RegisterElementScene() {
    ScenePlayer::Register("Elements", [] { SceneObject::Create("Elements")->Add<ElementSample>(); });
}
