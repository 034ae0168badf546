#include "devtools/scenes/ModelScene.h"

#include "data/master/ParamChara.h"
#include "data/source/SampleData.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/PlayScript.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "presentation/EffectManager.h"
#include "presentation/ModCard.h"
#include "presentation/ModSpine.h"

namespace {
constexpr int32_t LAYER = 30;
constexpr char EFFECTS[] = "effects", CARDS[] = "cards";  // in place of a motion
constexpr float WIDTH = 4.2f, HEIGHT = 10;                // a figure's place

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
        for (auto& shown : std::exchange(m_Shown, {}))
            if (shown) shown->Destroy();
        EffectManager::SetEffectDeleteAll();
        m_Numbers.clear();
        m_Motion = motion, m_Face = face;
        for (auto& range : numbers) {
            auto ends = Split(range, '-');
            for (int32_t number = ParseInt(ends[0], 0); number <= ParseInt(ends.back(), 0); ++number)
                m_Numbers.push_back(number);
        }
    }
    bool IsComplete() const { return m_Shown.size() == m_Numbers.size(); }

    void Update() override {
        if (IsComplete() || !EffectManager::InitEffectParamAll()) return;
        std::vector<SceneObject*> prefabs;
        for (int32_t number : m_Numbers) {
            std::string asset, name;
            ParamChara::GetSpineNameFromSpineNo(asset, name, number);
            auto* prefab = m_Motion == EFFECTS ? EffectManager::GetEffectObject(number)
                                               : ModSpine::CreateFromAssetbundle(asset, name);
            ParamChara::GetCardNameFromSpineNo(asset, name, number);
            if (m_Motion == CARDS && !m_Cards[number]) m_Cards[number] = ModCard::CreateFromAssetbundle(asset, name);
            if (prefab && (m_Motion != CARDS || m_Cards[number])) prefabs.push_back(prefab);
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
            const float column = static_cast<float>(i % columns(rows)) + 0.5f - static_cast<float>(columns(rows)) / 2;
            const float line = static_cast<float>(i / columns(rows) + 1) / static_cast<float>(rows);
            const Vec3 foot{column * WIDTH * scale(rows), 5 - 10 * line + 0.2f * scale(rows), 0};
            const Vec3 middle = foot + Vec3{0, 5 * scale(rows), 0};
            SceneObject* shown = m_Motion == EFFECTS ? MakeEffect(m_Numbers[i], middle, scale(rows))
                                 : m_Motion == CARDS ? MakeCard(m_Numbers[i], i, middle, scale(rows))
                                                     : MakeModel(prefabs[i], foot, scale(rows));
            shown->SetLayerBelow(LAYER);
            m_Shown.push_back(shown);
        }
    }

private:
    SceneObject* MakeModel(SceneObject* prefab, Vec3 place, float scale) const {
        auto* model = ModSpine::Create(prefab, false);
        model->SetPosition(place);
        model->SetLocalScale({scale, scale, 1});
        auto words = Split(m_Motion, '@');
        model->SetAnimation(words[0], true, m_Face);
        if (words.size() > 1) model->SkAnime()->Advance(ParseFloat(words[1], 0.0f));
        model->SetAnimSpeed(words.size() > 1 ? 0.0f : 1.0f);
        return model->Owner();
    }
    static SceneObject* MakeEffect(int32_t number, Vec3 place, float scale) {
        return EffectManager::SetEffectReq(number, place, {}, scale)->m_ObjEffect;
    }
    SceneObject* MakeCard(int32_t number, int32_t index, Vec3 place, float scale) {
        auto* card = ModCard::Create(m_Cards[number], nullptr, index % 6, place, {}, nullptr);
        card->SetColor(1, 1, 1);
        card->SetAlpha(1);
        card->SetLocalScale(Vec3{scale, scale, scale} * 6);
        card->SetTarget(index % 3 == 1);
        card->SetImpossibleTarget(index % 3 == 2);
        return card->Owner();
    }
    std::map<int32_t, std::shared_ptr<const BtlCardAsset>> m_Cards;
    std::vector<Ref<SceneObject>> m_Shown;
    std::vector<int32_t> m_Numbers;
    std::string m_Motion, m_Face;
};
}  // namespace

void RegisterModelScene() {
    ScenePlayer::Register("Models", [] { SceneObject::Create("Models")->Add<ModelSample>(); });
    for (const std::string& kind : {std::string("models"), std::string(EFFECTS), std::string(CARDS)})
        PlayScript::AddCommand(kind, [kind](const std::string& argument) {
            static std::string last;
            auto* sample = ModelSample::s_Shown.Get();
            if (!sample) return false;
            if (const std::string all = kind + " " + argument; std::exchange(last, all) != all) {
                auto words = Split(kind == "models" ? argument : kind + " - " + argument, ' ');
                if (words.size() > 2) sample->Show(words[0], words[1], {words.begin() + 2, words.end()});
            }
            return sample->IsComplete();
        });
}
