#include "devtools/scenes/OverlayScene.h"

#include "data/source/SampleData.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "ui/GameUiInstallMain.h"
#include "ui/GameUiKizunaDialog.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr float SHOWN_SECONDS = 3;

class OverlaySample : public Component {
public:
    void Awake() override {
        ReadSampleData();
        if (auto server = Application::Option("server"); !server.empty())
            GameAddress::SetAutoSelectUrl({}, server + "/data/", {}, {});
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        ComUpdate::Create();
        m_Screen = GameUiObject::Create("Layout/samples/root_overlays_layout_root", GameUpdate::eCanvasType::UI);
        m_Screen->AfterClick(
            Bind([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { Pressed(args.BtnType()); }));
        MakeBadges();
    }
    void Update() override {
        auto* loading = GameUiLoadingMain::Instance();
        m_Seconds -= GameUpdate::GetFrameSec();
        if (m_Seconds > 0 && m_Connecting) loading->SetAccessDispReq();
        if (m_Seconds <= 0 && m_Loading) m_Loading = !loading->SetLoadingFinish();
        if (m_Install) Download();
        if (m_Bond) m_Bond->ContUpdate();
    }
    void OnDestroy() override {
        if (m_Install) m_Install->SetRelease();
        if (m_Bond) m_Bond->SetRelease(), m_BondWindow->SetRelease();
        for (auto& badge : m_Badges) badge->SetRelease();
        m_Screen->SetRelease();
    }

private:
    void MakeBadges() {
        using Notice = UiNoticeLayout;
        auto take = [&](auto badge) { return m_Badges.push_back(badge), badge; };
        auto boosts = take(UiBoostDtlLayout::Create(m_Screen, "dtl"));
        for (int32_t type = 1; type <= 10; ++type)
            boosts->AddBoostType(static_cast<UiBoostDtlLayout::eBoostType>(type));
        take(UiBoostSLayout::Create(m_Screen, "small", ""))->SetType(UiBoostSLayout::eBoostSType::GUILD_BOUNE);
        take(UiEventBoostLayout::Create(m_Screen, "badges_event", "", UiEventBoostLayout::eKind::NORMAL));
        take(UiEventBoostLLayout::Create(m_Screen, "badges_large"));
        take(UiNew02Layout::Create(m_Screen, "new"));
        take(Notice::Create(m_Screen, "few", Notice::eUseType::NUMBER))->SetValue(7);
        take(Notice::Create(m_Screen, "many", Notice::eUseType::NUMBER))->SetValue(128);
        take(Notice::Create(m_Screen, "mark", Notice::eUseType::EXCLAMATION));
        take(Notice::Create(m_Screen, "blue", Notice::eUseType::EXCLAMATION))->ChangeColor(true);
    }
    void Pressed(eUiBtnType button) {
        auto* loading = GameUiLoadingMain::Instance();
        m_Seconds = SHOWN_SECONDS;
        m_Connecting = button == eUiBtnType::Btn02;
        m_Loading = button == eUiBtnType::Btn00 || button == eUiBtnType::Btn01;
        if (button == eUiBtnType::Btn00) loading->SetLoadingStart();
        if (button == eUiBtnType::Btn01) loading->SetLoadingBgStart(1);
        if (button == eUiBtnType::Btn04) ShowBond();
        if (button == eUiBtnType::Btn03) m_Install = New<GameUiInstallMain>(), m_IsUp = false;
    }
    void ShowBond() {
        if (!m_Bond) {
            m_BondWindow =
                GameUiObject::Create("Layout/mw_kizuna/root_mw_kizuna_layout_root", GameUpdate::eCanvasType::TOP);
            m_Bond = New<GameUiKizunaDialog>(m_BondWindow, true);
        }
        m_Bond->SetDispDialog(1, 700, GameUpdate::eCanvasType::TOP, true);
    }
    void Download() {
        if (!m_IsUp) {
            m_IsUp = m_Install->ContLoadMain(true);
            return;
        }
        m_Install->m_DownloadPer = std::min(m_Install->m_DownloadPer + 1, 100);
        m_Install->SetDownloadText(ToText(m_Install->m_DownloadPer * 40 / 100), "40");
        m_Install->ContMain();
        if (!m_Install->StopButtonFg()) return;
        m_Install->SetRelease();
        m_Install = nullptr;
    }

    Ptr<GameUiObject> m_Screen;
    Ptr<GameUiInstallMain> m_Install;
    Ptr<GameUiObject> m_BondWindow;
    Ptr<GameUiKizunaDialog> m_Bond;
    std::vector<Ptr<UiBadgeBase>> m_Badges;
    float m_Seconds = 0;
    bool m_Loading = false, m_Connecting = false, m_IsUp = false;
};
}  // namespace

void RegisterOverlayScene() {
    ScenePlayer::Register("Overlays", [] { SceneObject::Create("Overlays")->Add<OverlaySample>(); });
}
