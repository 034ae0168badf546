#pragma once
#include "features/cards/CardListLayoutFormTypes.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/User.h"
#include "ui/home/MenuHomeBase.h"

class MenuUiStatusPlayerForm;
class MenuUiStatusPlayerRes;

// The first page of the player's own profile, which the frame MenuUiStatusPlayerBase opens. Its class-wide flags carry
// it over a visit to the card list; while it opens again, the cover of the screen before stays.
class MenuUiStatusPlayer : public MenuHomeBase {
public:
    ENUM(eCreateStep, NONE, COM, COM_WAIT, RES_CREATE, FORM_CREATE, WAIT_DISPATCH, END);
    using eUseListType = CardListLayoutFormTypes::eUseListType;
    static inline Ref<MenuUiStatusPlayer> m_Instance;
    static inline OfPlayer<bool> m_InitOpenFlag = false, m_InitOpenWaitFlag = false, m_ChkOpenFlag = false;
    static inline OfPlayer<std::vector<int64_t>> m_UnitId;  // chosen in the card list
    static inline OfPlayer<eUseListType> m_UseType = eUseListType::ALL_LIST;
    static MenuUiStatusPlayer* Instance() { return m_Instance; }

    MenuUiStatusPlayer();
    ~MenuUiStatusPlayer() override;
    void ComInsert() override;
    void FormInsert() override { m_Ready = true; }
    void SetActive(bool active) override;
    void ContMain() override;
    void ContRelease() override;

    void Open(bool noAdd) { m_NoAddFlg = noAdd, m_CreateFlag = true, m_Step = eCreateStep::COM; }
    void Close();
    void Hide();
    void Show();
    bool IsOpen() const;
    bool IsClose() const;
    bool Is_Ready() const { return m_Ready; }
    MenuUiStatusPlayerForm* StatusPlayerForm() const { return m_StatusPlayerForm; }
    static void SetActiveSpine(bool active);
    static bool IsAwaited();  // the cover of the screen before stays for it, though not for ever
    // For a screen that has no place for it.
    static void ForgetOpen() { m_ChkOpenFlag = m_InitOpenFlag = m_InitOpenWaitFlag = false; }
    void UpdatePlate(int32_t plateId, bool favoriteFlag);
    void CloseRevertHdAction() {}
    PROPERTY(bool, WaitLikeLog, m_WaitLikeLog)

    std::function<void(const std::string& name)> UpDateUserName;  // after the player has changed it

private:
    void ContCreate();
    void CreateForm();
    void Received(const NetUserGetUserData::DecodeData& data);

    Ptr<MenuUiStatusPlayerRes> m_StatusPlayerRes;
    Ptr<MenuUiStatusPlayerForm> m_StatusPlayerForm;
    NetUserGetUserData::DecodeData m_UserData;
    eCreateStep m_Step = eCreateStep::NONE;
    bool m_CreateFlag = false, m_IsActive = true, m_NoAddFlg = false, m_Ready = false, m_WaitLikeLog = false,
         m_ReqHide = false;
};
