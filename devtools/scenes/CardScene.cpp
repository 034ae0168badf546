#include "devtools/scenes/CardScene.h"

#include "assets/ComAssetBundle.h"
#include "assets/LayoutCache.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"
#include "net/GameAddress.h"
#include "net/commands/Home.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardLLayoutForm.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Status = CardILayout::eDispStatusType;
constexpr int32_t PLATE = 20, STAMP = 21, LARGE = 3, LOOKS[] = {18, 9, 4, 2, 5, 12, 23, 13};

class CardSample : public Component {
public:
    void Awake() override {
        ReadSampleData();
        GameUser::Clear();
        decltype(NetHomeGetHomeList::data) home;
        ReadJson(*ReadTextFile("content/server/Home/getHomeList.json"), home);
        for (int32_t awaken = 0; auto& unit : home.userCharaList) unit.awaken = awaken++ % 6;
        ApplyReply(home);
        GameUser::SetProfileParamAccess(home.profileList);
        // One of each class is to be seen.
        GameParam::GetCharaFromDataId(24)->SetParam(ParamChara::RARITY, 5);
        for (auto [id, kind, rim] : {std::tuple(PLATE, eItemKind::EVENT_PLATE, 3), {STAMP, eItemKind::STAMP, 0}}) {
            ParamItem& item = *GameParam::GetItemFromDataId(id);
            item.SetParam(ParamItem::TYPE, kind);
            item.SetParam(ParamItem::EFFICACY1, 1);
            item.SetParam(ParamItem::EFFICACY2, rim);
            item.SetParam(ParamItem::EFFICACY3, rim);
        }
        if (auto server = Application::Option("server"); !server.empty())
            GameAddress::SetAutoSelectUrl({}, server + "/data/", {}, {});
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        m_Screen = GameUiObject::Create("Layout/samples/root_cards_layout_root", GameUpdate::eCanvasType::UI);
        m_Screen->AfterClick(
            Bind([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { Turn(args.BtnType()); }));
    }
    void Update() override {
        if (!m_Listed) {
            m_Listed = ComAssetBundle::GetAssetBundleList(true);
            if (m_Listed) LayoutCache::Load();
            return;
        }
        if (!m_Made && LayoutCache::IsLoadedLayoutCache() && m_Screen->ChkInitLayout()) MakeSmall();
        if (m_Made && !m_Drawn) Draw();
        if (m_Large && !m_Large->GetSpine() && m_Large->RootLayout()->ChkInitLayout()) m_Large->SetPicture();
        if (m_Res && m_Res->IsReady() && m_Forms.empty()) MakeForms();
    }
    void OnDestroy() override {
        Clear();
        m_Screen->SetRelease();
    }

private:
    // An element's middle is that of the area in which its layout stands.
    static void Put(GameUiObject* element, float x, float y) {
        element->SetCanvasType(GameUpdate::eCanvasType::UI);
        element->SetObjectLocalPos(x + 667, y + 375);
    }
    void MakeSmall() {
        m_Made = true;
        for (int32_t i = 0; i < 24; ++i) {
            auto card = New<CardILayout>();
            card->SetLayout();
            card->SetTouchCharaStatusOpen(true);
            Put(card->RootLayout(), 60 + 125 * static_cast<float>(i % 10), 96 + 150 * static_cast<float>(i / 10));
            m_Cards.push_back(card);
        }
        for (int32_t i = 0; i < 10; ++i) {
            auto card = New<CardItemLayout>();
            card->SetLayout();
            card->SetTouchCharaStatusOpen(true);
            Put(card->RootLayout(), 60 + 125 * static_cast<float>(i), 560);
            m_Items.push_back(card);
        }
        for (int32_t id : {PLATE, STAMP}) {
            auto card = New<CardWideItemLayout>();
            card->InitLayout();
            card->SetCallbackInitLayout(
                [id](CardWideItemLayout* ready) { ready->SetRewardItem(eRewardKind::ITEM, id); });
            Put(card->RootLayout(), 620 + 300 * static_cast<float>(m_Wide.size()), 396);
            m_Wide.push_back(card);
        }
    }
    void Draw() {
        for (auto& card : m_Cards)
            if (!card->GetIsReadyLayout()) return;
        for (auto& card : m_Items)
            if (!card->GetIsReadyLayout()) return;
        m_Drawn = true;
        constexpr Status TEXTS[] = {Status::LEVEL, Status::NAME,   Status::ATK,  Status::NAME,
                                    Status::TOTAL, Status::KIZUNA, Status::LEVEL};
        for (int32_t i = 0; i < static_cast<int32_t>(m_Cards.size()); ++i) {
            auto& card = *m_Cards[i];
            card.SetInfoDispFlag(true);
            card.SetOugiDispFlag(i == 0);
            card.SetEquipIconDispFlg(i == 1 || i == 5);
            card.SetIsEquipNowIconDispFlg(true);
            if (i < 7) {
                card.SetUnitDbid(i + 1, CardILayout::eDispLeaderType::ALL);
                card.SetDispType(TEXTS[i]);
            } else if (i == 7) {
                card.SetUnitDbid(99);  // nobody's
            } else {
                card.SetExSkillStatus(i % 4 - 1);
                card.SetUnitId(i + 1);
                card.SetDispType(i % 2 ? Status::NAME : Status::LEVEL);
            }
        }
        for (int32_t i = 0; i < 10; ++i) {
            auto& card = *m_Items[i];
            if (i < 4) {
                card.SetItemId(i * 3 + 1);
                card.SetItemNumTxt("x" + ToText(i * 7 + 1));
            } else if (i < 6) {
                card.SetEquipId(i - 3);
            } else if (i == 6) {
                card.SetEquipId(0);
            } else {
                card.SetParamEquipId((i - 6) * 9);
            }
        }
    }
    void Turn(eUiBtnType button) {
        Clear();
        if (button == eUiBtnType::Btn00) {
            m_Made = m_Drawn = false;
        } else if (button == eUiBtnType::Btn01) {
            m_Res = New<CardLLayoutRes>();
            m_Res->SetEnable(true);
            m_Res->Setup(CardLLayout::LAYOUT_PATH, LARGE, 1);
            m_Page = (m_Page + 1) % 3;
        } else {
            m_Large = New<CardLLayout>();
            m_Large->SetLayout(GameUiObject::Create(CardLLayout::LAYOUT_PATH, GameUpdate::eCanvasType::UI), 0,
                               RenderTextureMan::TYPE::CARD_LARGE);
            Put(m_Large->RootLayout(), 480, 90);
            m_Large->SetUnitId(19);
            m_Large->SetTouchCharaStatusOpen(true);
        }
    }
    void MakeForms() {
        for (int32_t i = 0; i < LARGE; ++i) {
            auto form = New<CardLLayoutForm>();
            form->SetLayout(m_Res, i);
            form->SetUnitId(LOOKS[(m_Page * LARGE + i) % std::size(LOOKS)]);
            form->SetActiveFlg(true);
            Put(form->RootLayout(), 70 + 420 * static_cast<float>(i), 90);
            m_Forms.push_back(form);
        }
    }
    void Clear() {
        for (auto& card : std::exchange(m_Cards, {})) card->ReleaseLayout();
        for (auto& card : std::exchange(m_Items, {})) card->ReleaseLayout();
        for (auto& card : std::exchange(m_Wide, {})) card->ReleaseLayout();
        for (auto& form : std::exchange(m_Forms, {})) form->Destroy();
        if (auto res = std::exchange(m_Res, nullptr)) res->Destroy();
        if (auto large = std::exchange(m_Large, nullptr)) large->ReleaseLayout();
        m_Made = m_Drawn = true;
    }

    Ptr<GameUiObject> m_Screen;
    std::vector<Ptr<CardILayout>> m_Cards;
    std::vector<Ptr<CardItemLayout>> m_Items;
    std::vector<Ptr<CardWideItemLayout>> m_Wide;
    std::vector<Ptr<CardLLayoutForm>> m_Forms;
    Ptr<CardLLayoutRes> m_Res;
    Ptr<CardLLayout> m_Large;
    int32_t m_Page = -1;
    bool m_Listed = false, m_Made = false, m_Drawn = false;
};
}  // namespace

void RegisterCardScene() {
    ScenePlayer::Register("Cards", [] { SceneObject::Create("Cards")->Add<CardSample>(); });
}
