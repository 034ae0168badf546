#include "client/ModelScene.h"

#include "data/master/ParamChara.h"
#include "data/source/SampleData.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/PlayScript.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/shell/GameManager.h"
#include "framework/shell/GameUpdate.h"
#include "framework/sys/SystemManager.h"
#include "net/GameAddress.h"
#include "presentation/ModSpine.h"

namespace {
constexpr int32_t LAYER = 30;
constexpr float WIDTH = 4.2f, HEIGHT = 10;  // a figure's place

class ModelSample : public Component {
public:
    static inline Ref<ModelSample> s_Shown;

    void Awake() override {
        s_Shown = this;
        ReadSampleData();
        if (auto server = Application::Option("server"); !server.empty())
            GameAddress::SetAutoSelectUrl({}, server + "/data/", {}, {});
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        SpinePool::Create();
        auto* camera = SceneObject::Create("Sample Camera")->Add<Camera>();
        camera->Owner()->SetPosition({0, 0, -10});
        camera->m_Orthographic = true;
        camera->m_BackgroundColor = Color32(206, 216, 232);
        camera->m_Depth = 100;
        camera->m_CullingMask = 1 << LAYER;
        Show("00_wait", "00_nml", {"1300001-1300008"});
    }

    void Show(const std::string& motion, const std::string& face, const std::vector<std::string>& numbers) {
        for (auto& model : m_Models) ModSpine::Delete(model);
        m_Models.clear();
        m_Numbers.clear();
        m_Motion = motion, m_Face = face;
        for (auto& range : numbers) {
            auto ends = Split(range, '-');
            for (int32_t number = ParseInt(ends[0], 0); number <= ParseInt(ends.back(), 0); ++number)
                m_Numbers.push_back(number);
        }
    }
    bool IsComplete() const { return m_Models.size() == m_Numbers.size(); }

    void Update() override {
        if (IsComplete()) return;
        std::vector<SceneObject*> prefabs;
        for (int32_t number : m_Numbers) {
            std::string asset, name;
            ParamChara::GetSpineNameFromSpineNo(asset, name, number);
            if (auto* prefab = ModSpine::CreateFromAssetbundle(asset, name)) prefabs.push_back(prefab);
        }
        if (prefabs.size() < m_Numbers.size()) return;
        const auto count = static_cast<int32_t>(prefabs.size());
        const float width = 10 * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
        int32_t rows = 1;
        auto columns = [&](int32_t of) { return (count + of - 1) / of; };
        auto scale = [&](int32_t of) {
            return std::min(10 / HEIGHT / static_cast<float>(of), width / WIDTH / static_cast<float>(columns(of)));
        };
        while (scale(rows + 1) > scale(rows)) ++rows;
        for (int32_t i = 0; i < count; ++i) {
            auto* model = ModSpine::Create(prefabs[i], false);
            float column = static_cast<float>(i % columns(rows)) + 0.5f - static_cast<float>(columns(rows)) / 2;
            model->SetPosition({column * WIDTH * scale(rows), 5 - 10.0f / rows * (i / columns(rows) + 1) + 0.2f * scale(rows), 0});
            model->SetLayer(LAYER);
            model->SetLocalScale({scale(rows), scale(rows), 1});
            auto words = Split(m_Motion, '@');
            model->SetAnimation(words[0], true, m_Face);
            if (words.size() > 1) model->SkAnime()->Advance(ParseFloat(words[1], 0.0f));
            model->SetAnimSpeed(words.size() > 1 ? 0.0f : 1.0f);
            m_Models.push_back(model);
        }
    }

private:
    std::vector<Ref<ModSpine>> m_Models;
    std::vector<int32_t> m_Numbers;
    std::string m_Motion, m_Face;
};
}  // namespace

void RegisterModelScene() {
    ScenePlayer::Register("Models", [] { SceneObject::Create("Models")->Add<ModelSample>(); });
    PlayScript::AddCommand("models", [](const std::string& argument) {
        static std::string shown;
        auto* sample = ModelSample::s_Shown.Get();
        if (!sample) return false;
        if (std::exchange(shown, argument) != argument) {
            auto words = Split(argument, ' ');
            if (words.size() > 2) sample->Show(words[0], words[1], {words.begin() + 2, words.end()});
        }
        return sample->IsComplete();
    });
}
