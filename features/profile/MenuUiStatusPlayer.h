#pragma once
#include "net/commands/User.h"
#include "ui/home/MenuHomeBase.h"

class MenuUiStatusPlayerForm;
class MenuUiStatusPlayerRes;

// The first page of the player's own profile, which the frame MenuUiStatusPlayerBase opens.
class MenuUiStatusPlayer : public MenuHomeBase {
public:
    ENUM(eCreateStep, NONE, COM, COM_WAIT, RES_CREATE, FORM_CREATE, END);
    static inline Ref<MenuUiStatusPlayer> m_Instance;
    static MenuUiStatusPlayer* Instance() { return m_Instance; }

    MenuUiStatusPlayer();
    ~MenuUiStatusPlayer() override;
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
