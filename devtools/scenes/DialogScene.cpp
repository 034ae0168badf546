#include "devtools/scenes/DialogScene.h"

#include "data/Records.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/ScenePlayer.h"
#include "features/events/ScoutArenaMgr.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/LayoutScripts.h"
#include "ui/MenuUseItemGaugeWindowStack.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/WebViewLayoutStack.h"

namespace {
using Size = GameUiDialogMain::eDialogSize;
constexpr const char* ICONS[] = {"star", "coin", "gem", "heart", "sword", "shield", "crown", "clock"};
constexpr int32_t ROWS = 1000;

class Row : public UiScrollCell {
    void Create(const ScrollValue&) override { m_UiObject = CreateUi("Layout/samples/sub_dialogs_row_layout_root"); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        int32_t number = *item.Get<int32_t>();
        m_UiObject->SetActive(true);
        m_UiObject->SetText(0, "項目 " + ToText(number + 1));
        m_UiObject->SetTextureSlice("icon", ICONS[number % std::size(ICONS)]);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
};

void ShowWindow(GameUiDialogMain& dialog, int32_t kind) {
    switch (kind) {
        case 0:
            return dialog.SetDispDialogOk(Size::SIZE_S, "部隊の名前を変更しました。");
        case 1:
            return dialog.SetDispDialogYesNo(Size::SIZE_S, "この部隊で出発しますか？\n行動力を12使います。",
                                             "出発の確認");
        case 2:
            return dialog.SetDispDialogClose(Size::SIZE_M,
                                             "明かりのともる町では、夜になると市が立ちます。\n"
                                             "行商人は日ごとに品物を入れ替えるので、\n"
                                             "気に入ったものは早めに手に入れましょう。\n\n"
                                             "画面のどこをタッチしてもとじます。",
                                             "夜市について", "img_c_win_hd_01");
        case 3:
            return dialog.SetDispDialogTransactionLaw(Size::SIZE_L,
                                                      "販売業者：灯ノ町商会\n所在地：灯ノ町一丁目\n"
                                                      "販売価格：購入画面に表示します。\n"
                                                      "支払時期：購入の手続きが完了した時です。\n"
                                                      "引渡時期：支払いの直後です。\n"
                                                      "返品：商品の性質上、お受けできません。");
        case 4:
            return dialog.SetDispDialogButtonNone(Size::SIZE_S, 2.5f, "保存しました。");
        case 5:
            return dialog.SetDispDialogButton3(Size::SIZE_M, "どの道を進みますか？", "山の道", "川の道", "町の道");
        case 6:
            return dialog.SetDispDialogButton2Close(Size::SIZE_S, "どちらの依頼を受けますか？", "護衛", "採集");
        case 7:
            return dialog.SetDispDialogAppReviewAndroid(Size::APP_REVIEW,
                                                        "遊んでくださってありがとうございます。\n"
                                                        "感想を聞かせてください。",
                                                        "書く", "あとで");
        case 8:
            GameUiContDialog::SetInputDialogText(ComKeyboard::eHeaderType::INPUT_SCOUT, "",
                                                 "仲間への一言を入力してください。");
            return dialog.SetDispDialogInput2("よろしく！", "勧誘に添える一言を入力してください。");
        case 9: {
            auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
            for (int32_t i = 0; i < 24; ++i)
                rewards->push_back({i % 4 == 1   ? eRewardKind::CHARA
                                    : i % 4 == 2 ? eRewardKind::EQUIP
                                                 : eRewardKind::ITEM,
                                    i % 4 == 2 ? i / 4 + 1 : i + 1, i * 517 + 1});
            return dialog.SetDispDialogRewardList(rewards, "受け取った報酬");
        }
        case 10:
            return dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 1, 5, "灯石を5個使います",
                                           "行動力をすべて回復します。\nよろしいですか？", "");
        case 11:
            return dialog.SetDispDialogUseFourButton(eRewardKind::ITEM, 8, 1, 99, "握り飯", "いくつ食べますか？", "",
                                                     "1個", "99個", "灯石で回復");
        case 12:
            return dialog.SetDispDialogGuildBuff(eRewardKind::MAG_STONE, 1, 3, 2, 10, false, false);
        case 13:
            return dialog.SetDispDialogUnlockSkill({0, 2}, 1);
        default:
            return;
    }
}

class DialogSample : public Component {
public:
    void Awake() override {
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        ComUpdate::Create();
        if (FolderExists("content/master")) ReadSampleData();
        GameUser::m_FreeStone = 1200;
        GameUser::m_PayStone = 34;
        UserCharaList card;
        card.userCharaId = 1, card.mCharaId = 2, card.level = 1;
        GameUser::SetParamCharaAccess(std::vector{card});
        auto* arena = ScoutArenaMgr::Instance();
        arena->m_AttackBonus = arena->m_DefenseBonus = 4, arena->m_CriticalBonus = 2;
        arena->m_AttackBonusConst = arena->m_DefenseBonusConst = 2, arena->m_CriticalBonusConst = 1;
        m_Screen = GameUiObject::Create("Layout/samples/root_dialogs_layout_root", GameUpdate::eCanvasType::UI);
    }

    void Update() override {
        if (!m_List && m_Screen->ChkInitLayout()) {
            m_List = UiScrollList::Create(m_Screen->UguiRuntime(), m_Screen->UiBase()->ScrollSp(),
                                          UiScrollList::eDirection::V);
            m_List->Initialize<Row>(11, 1, 0, 0, 0, 0);
            for (auto& button : m_Screen->ButtonList())
                button->SetCallbackAnimEnd(Bind([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                    Pressed(args.BtnType() - eUiBtnType::Btn00);
                }));
        }
        if (!m_Filled && m_List && m_List->ContLoadMain()) {
            m_Filled = true;
            m_List->SetItemList(
                ROWS, [](int32_t i) { return i; }, true);
        }
        if (GameUiContDialog::ContLayoutInitAll()) GameUiContDialog::ContInitItemLayout();
    }

private:
    void Answered(eUiBtnType answer) {
        if (answer == eUiBtnType::None) return;
        Say("答え：" + ButtonTypeName(answer));
        if (answer == eUiBtnType::Yes && GameUiDialogMain::Instance()->GetDialogSize() == Size::INPUT_2)
            Say("一言：" + GameUiDialogMain::Instance()->GetInputString());
    }
    void Say(const std::string& text) { m_Screen->SetText(0, text); }
    void Pressed(int32_t kind) {
        if (kind == 14)
            ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), "", ComKeyboard::eHeaderType::INPUT_COMMENT,
                                          Bind([this](ComKeyboard*, const ComKeyboardEventArgs& e) {
                                              Say(e.Canceled ? "入力をやめました。" : "コメント：" + e.Text);
                                          }),
                                          60, true, "60文字まで入力できます。", "自己紹介を書いてください。");
        else if (kind == 15)
            m_List->ScrollTo(ROWS - 1, 0.5f);
        else if (kind == 16)
            MenuMan::MenuStackPush(New<MenuUseItemGaugeWindowStack>(
                MenuUseItemGaugeWindowStack::sArgument{.GetNowValue = [] { return 3; },
                                                       .GetMaxValue = [] { return 40; },
                                                       .ItemKind = eRewardKind::MAG_STONE,
                                                       .ItemValue = 1,
                                                       .Param = 2,
                                                       .ConfirmAction = [] { MenuMan::MenuStackPop(); },
                                                       .CloseAction = [] { MenuMan::MenuStackPop(); }}));
        else if (kind == 17)
            MenuMan::MenuStackPush(New<WebViewLayoutStack>("お知らせ", "https://news.example/", false, false));
        else
            Ask([kind](auto& dialog) { ShowWindow(dialog, kind); }, this, &DialogSample::Answered);
    }

    Ptr<GameUiObject> m_Screen;
    Ref<UiScrollList> m_List;
    bool m_Filled = false;
};
}  // namespace

void RegisterDialogScene() {
    ScenePlayer::Register("Dialogs", [] { SceneObject::Create("Dialogs")->Add<DialogSample>(); });
}
