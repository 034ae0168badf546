#pragma once
#include <array>
#include <deque>

#include "assets/SoundTypes.h"
#include "engine/render/TextLayout.h"
#include "framework/screen/GameUpdateTypes.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"

class GameUiStackDialog;

struct GameUiDialogMainTypes {
    ENUM(eDialogSize, NONE = -1, SIZE_L, SIZE_M, SIZE_S, INPUT_2, USE_2, ITEM, APP_REVIEW, GUILD_BUFF, USE_8, NUM);
    ENUM(eBtnType, NONE = -1, CLOSE, OK, DECIDE, CANCEL, YES, NO, SCR, BTN1_1, BTN2_1, BTN2_2, BTN3_1, BTN3_2, BTN3_3,
         BTN4_4, NUM);
    ENUM(eBtnSet, OTHER, NONE, CLOSE_ONLY, OK_ONLY, YES_NO, DECIDE_CANCEL, CANCEL, SCR, NUM);
    struct sRewardList {
        int32_t kind = 0, value = 0, count = 0;
    };
    using RewardList = std::shared_ptr<std::vector<sRewardList>>;

    // One request.
    struct GameUiDialogData {
        template <class T>
        using PerButton = std::array<T, eBtnType::NUM>;
        PerButton<std::string> m_TextBtn;
        std::string m_TextMain, m_TextTitle, m_TextSub, m_TextSub2, m_HeaderImageName;
        eTextAnchor m_TextMainAnchor{};
        float m_CloseSec = 0;
        int32_t m_ItemKind = 0, m_ItemValue = 0, m_AbilityImageId = 0;
        RewardList m_RewardList = std::make_shared<std::vector<sRewardList>>();
        PerButton<bool> m_BtnUseFg{}, m_BtnDisableFg{}, m_DispatchFg{}, m_BtnImageGreyFg{}, m_BtnImageRedFg{};
        bool m_SetDataFg = false, m_ScrCloseReq = false, m_SkillTextrue = false;
        eDialogSize m_DialogSize = eDialogSize::SIZE_L;
        GameUpdateTypes::eCanvasType m_CanvasType = GameUpdateTypes::eCanvasType::SYSTEM;
        eSeSys m_OpenSe = eSeSys::WINDOW_OPEN, m_OkSe = eSeSys::DECIDE, m_YesSe = eSeSys::DECIDE;
        PerButton<eSeSys> m_BtnSe{};
    };
    struct GameUiDialogExtraData {
        std::string m_TextExtra, m_TextExtra2, m_TextExtra3, m_TextExtra4, m_TextExtra5;
    };
};

// The one modal dialog, through which screens ask with ui/Ask.h. A new request replaces one that isn't shown yet.
class GameUiDialogMain : public Object, public GameUiDialogMainTypes {
public:
    using Text = const std::string&;
    GameUiDialogMain();
    ~GameUiDialogMain() override;
    static GameUiDialogMain* Instance() { return m_Instance; }

    void SetDispDialogOk(eDialogSize size, Text message, Text title = {}, Text header = {}, bool dialogBackup = true);
    void SetDispDialogYesNo(eDialogSize size, Text message, Text title = {}, Text header = {},
                            bool dialogBackup = true);
    void SetDispDialogDecideCancel(eDialogSize size, Text message, Text title = {}, Text header = {},
                                   bool dialogBackup = true);
    void SetDispDialogClose(eDialogSize size, Text message, Text title = {}, Text header = {},
                            bool dialogBackup = true);
    void SetDispDialogTouchScr(eDialogSize size, Text message, Text title = {}, Text header = {},
                               bool dialogBackup = true);
    void SetDispDialogTransactionLaw(eDialogSize size, Text message, Text title = {}, Text header = {},
                                     bool dialogBackup = true);
    void SetDispDialogButtonNone(eDialogSize size, float sec, Text message, Text title = {}, Text header = {},
                                 bool dialogBackup = true);
    void SetDispDialogButton1(eDialogSize size, Text message, Text but1, Text title = {}, Text header = {},
                              bool dialogBackup = true);
    void SetDispDialogButton2(eDialogSize size, Text message, Text but1, Text but2, Text title = {}, Text header = {},
                              bool dialogBackup = true);
    void SetDispDialogButton2Close(eDialogSize size, Text message, Text but1, Text but2, Text title = {},
                                   Text header = {}, bool dialogBackup = true);
    void SetDispDialogButton3(eDialogSize size, Text message, Text but1, Text but2, Text but3, Text title = {},
                              Text header = {}, bool dialogBackup = true);
    void SetDispDialogButtonDispatch(eDialogSize size, Text message, Text but1, Text but2, Text but3, Text title = {},
                                     Text header = {});
    void SetDispDialogButton2Cancel(eDialogSize size, Text message, Text but1, Text but2, Text title = {},
                                    Text header = {}, bool dialogBackup = true);
    void SetDispDialogButton3Cancel(eDialogSize size, Text message, Text but1, Text but2, Text but3, Text title = {},
                                    Text header = {}, bool dialogBackup = true);
    void SetDispDialogAppReviewAndroid(eDialogSize size, Text message, Text but1, Text but2, Text title = {},
                                       Text header = {}, bool dialogBackup = true);
    void SetDispDialogInput2(Text msg, Text title = {}, Text header = {}, bool dialogBackup = true);
    void SetDispDialogRewardList(RewardList list, Text title = {}, Text header = {}, bool dialogBackup = true);
    void SetDispDialogRewardListYesNo(RewardList list, Text title = {}, Text header = {}, bool dialogBackup = true);
    void SetDispDialogUse(int32_t item_kind, int32_t item_value, int32_t use_num, Text mainText, Text subMessage,
                          Text title, int32_t yes_label = -1, int32_t no_label = -1, int64_t haveNum = -1,
                          bool dialogBackup = true);
    void SetDispDialogUseOk(int32_t ItemId, Text mainText, Text subMessage, Text sub2Message, Text title,
                            bool dialogBackup = true);
    void SetDispDialogUseThreeButton(int32_t item_kind, int32_t item_value, int32_t use_num, Text mainText,
                                     Text subMessage, Text title, Text but3, int32_t yes_label = -1,
                                     int32_t no_label = -1, int64_t haveNum = -1, bool dialogBackup = true);
    void SetDispDialogUseFourButton(int32_t item_kind, int32_t item_value, int32_t use_num, int32_t use_num2,
                                    Text mainText, Text subMessage, Text title, Text but1, Text but2, Text but4,
                                    int64_t haveNum = -1, bool dialogBackup = true);
    void SetDispDialogGuildBuff(int32_t item_kind, int32_t item_value, int32_t use_num, int32_t now_value,
                                int32_t max_value, bool is_over, bool already_exec, int32_t yes_label = -1,
                                int32_t no_label = -1, int64_t haveNum = -1, bool dialogBackup = true);
    void SetDispDialogUnlockSkill(const std::vector<int32_t>& inSkillPanel, int64_t inUnitDbId,
                                  bool dialogBackup = true);

    // After a request, before the next frame.
    void SetDispDialogScrButton();
    void SetTextMainAnchor(eTextAnchor anchor);
    void SetGreyButtonImageUseFg(eBtnType inBtnType, bool inUse);
    void SetRedButtonImageUseFg(eBtnType inBtnType, bool inUse);
    void SetCanvasChange(GameUpdateTypes::eCanvasType type);
    void SetButtonDisable(eBtnType btn);
    void SetButtonEnable(eBtnType btn);
    void SetOpenSe(eSeSys se);
    void SetOkSe(eSeSys se);
    void SetYesSe(eSeSys se);
    void SetBtnSe(eBtnType btnType, eSeSys se);
    void SetBtnSet(eBtnSet inSet);

    // Hears the answer to the newest request, once; nobody else does then. None: it was closed or replaced.
    using Answer = std::function<void(eUiBtnType)>;
    void SetAnswer(Answer answer) { m_AnswerNext = std::move(answer); }

    bool GetDialogInitialize() const;  // requested or shown
    bool GetDialogOpen() const;
    bool GetDialogCloseComp() const;
    std::string GetInputString() const;
    eBtnSet GetDialogBtnSet() const;
    eDialogSize GetDialogSize() const;
    eUiBtnType GetBackButton() const;
    GameUiDialogData& DialogData() { return m_DialogData; }
    GameUiDialogExtraData& DialogExtraData() { return m_DialogExtraData; }

    void UpdateTextMain(Text body);
    void UpdateTextTitle(Text title);
    void Close();
    void ForceClose();
    void OpenBackupDialog();
    void ContMain();  // once a frame
    // For the window that shows it: the newest request, also when it came while the window was made.
    GameUiDialogData TakeRequest();

    eUiBtnType AndroidBackKeyBtn = eUiBtnType::None;

private:
    struct Button {
        eBtnType type;
        std::string label;
    };
    void SetDispDialogBase(eDialogSize size, Text message, Text title, float sec, Text header);
    // A whole request: the common start, the buttons, their set, and the copy for OpenBackupDialog.
    void Request(eDialogSize size, Text message, Text title, Text header, bool dialogBackup, eBtnSet set,
                 std::initializer_list<Button> buttons, float sec = -1);
    void Use(std::initializer_list<Button> buttons);
    void SetItem(int32_t item_kind, int32_t item_value);
    void LegalNotice(int32_t item_kind);
    void Backup(bool dialogBackup);
    void ClearRequest();
    void Finish();
    void Answered();
    void Unanswered(Answer& answer);
    void ContBackKey();
    eUiBtnType StandardBackButton() const;

    static inline Ref<GameUiDialogMain> m_Instance;
    Ptr<GameUiStackDialog> m_StackDialog;
    GameUiDialogData m_DialogData;
    GameUiDialogExtraData m_DialogExtraData;
    std::optional<GameUiDialogData> m_DialogDataBk;
    std::optional<GameUiDialogExtraData> m_DialogExtraDataBk;
    Answer m_AnswerNext, m_AnswerShown;  // of the newest request, and of the window on the screen
    std::deque<Answer> m_Unanswered;     // are told one a frame, when no request is being made
    bool m_DispFg = false, m_CloseReq = false, m_DispStartBeforeFg = false, m_AndroidBackEnable = false;
    BackKey m_BackKey;  // while there is a dialog, so that the key reaches no screen below
    eBtnSet m_BtnSet = eBtnSet::OTHER, m_BtnSetBk = eBtnSet::OTHER;
};
