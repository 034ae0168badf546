#pragma once
#include "data/master/ParamChara.h"
#include "features/profile/ProfileCom.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class AbsoluteLayout;
class GameUiSpine;
class RawImageEx;

class StatusCharaListRes : public HomeResBase {
public:
    static constexpr const char *BACK_UI_PATH = "Layout/mw_status/root_mw_status_chara_fav_00_layout_root",
                                *FRONT_UI_PATH = "Layout/mw_status/root_mw_status_chara_fav_01_layout_root",
                                *BTN_UI_PATH = "Layout/mw_status/root_mw_status_user_plate_br_layout_root",
                                *BTN2_UI_PATH = "Layout/mw_status/root_mw_status_user_plate_tl_layout_root";
    void Destroy() override;
    bool IsResReady() override;
    void ContLoad() override;
    GameUiObject* BackLayout() const { return m_BackObject; }
    GameUiObject* FrontLayout() const { return m_FrontObject; }
    GameUiObject* BtnUiLayout() const { return m_BtnUiObject; }
    GameUiObject* Btn2UiLayout() const { return m_Btn2UiObject; }

    Ptr<GameUiObject> m_BackObject, m_FrontObject, m_BtnUiObject, m_Btn2UiObject;
};

// The third page of a profile: the player's four favourite characters on a ring, which turns every three seconds.
class StatusCharaListForm : public HomeForm<StatusCharaListRes> {
public:
    static constexpr int32_t MAX_FAVORITE_CHARA_NUM = 4;
    static constexpr float CHARA_TURN_TERM = 3;
    ENUM(eStep, NONE, INIT, LOAD, REQ_LIST, SPINE_LOAD, END);
    using GetReply = NetUserGetProfileFavoriteCharaCorps::DecodeData;
    using EditReply = NetUserEditProfileFavoriteCharaCorps::DecodeData;

    void Destroy() override;
    void ContInitStart() override;
    void ContWaitMain() override;

    virtual void Open();
    void Close();
    bool IsClose() const;
    bool IsInitEnd() const { return m_InitEndFlag; }
    void SetInOutAnim(bool isIn);
    void ChangeTurnOnOff(bool isOn);
    void CompleteGetPlateList(const GetReply& data);

    // Set by the frame: sends the request.
    std::function<void(int64_t userId, std::function<void(const GetReply&)> done)> GetFavoriteCharaAct;

protected:
    explicit StatusCharaListForm(int32_t firstSpineId) : m_FirstSpineId(firstSpineId) {}
    virtual bool IsOwn() const = 0;
    virtual int64_t UserId() const = 0;
    virtual void Received(const ProfileFavoriteCharaCorpList& corps) = 0;
    virtual void Edit() {}
    void Load() { m_Step = eStep::LOAD; }

private:
    void Init();
    void LoadModels();
    void SetCameras();
    void PlaceModels();
    void ContTurn();
    void Turn();
    void PlayRing(const char* from, const char* to);
    RawImageEx* Image(int32_t slot) const;
    std::array<GameUiObject*, 4> Layouts() const;

    eStep m_Step = eStep::NONE;
    std::vector<int32_t> m_FavoriteCharaList;  // by slot; 0: nobody
    Ptr<GameUiSpine> m_RenderSpine[MAX_FAVORITE_CHARA_NUM];
    const ParamChara* m_CharaParam[MAX_FAVORITE_CHARA_NUM]{};
    Ref<AbsoluteLayout> m_CharaRollAnim;
    float m_SpineLoadEndTimer = 0, m_TurnAnimationTimer = 0;
    int32_t m_FirstSpineId, m_RequestNumber = 0;
    bool m_IsOpen = false, m_InitEndFlag = false, m_TurnPlayFlg = false, m_IsCharaTurn = false;
};

// One's own, chosen in the card list.
class MenuUiStatusPlayerCharaListForm : public StatusCharaListForm {
public:
    static constexpr int32_t FAVORITE_SPINE_INIT_ID = 200;
    MenuUiStatusPlayerCharaListForm() : StatusCharaListForm(FAVORITE_SPINE_INIT_ID) {}
    void Edit() override;

    std::function<void(const std::vector<int64_t>& ids, std::function<void(const EditReply&)> done)>
        EditFavoriteCharaAct;

protected:
    bool IsOwn() const override { return true; }
    int64_t UserId() const override;
    void Received(const ProfileFavoriteCharaCorpList& corps) override;
};

class MenuUiStatusFriendCharaListForm : public StatusCharaListForm {
public:
    static constexpr int32_t FIREND_FAVORITE_SPINE_INIT_ID = 300;
    MenuUiStatusFriendCharaListForm() : StatusCharaListForm(FIREND_FAVORITE_SPINE_INIT_ID) {}
    void Open() override;
    void SetFriendUserId(int64_t userId);

protected:
    bool IsOwn() const override { return false; }
    int64_t UserId() const override { return m_FriendUserId; }
    void Received(const ProfileFavoriteCharaCorpList&) override { m_GetCharaListFlg = true; }

private:
    int64_t m_FriendUserId = -1;
    bool m_GetCharaListFlg = false;
};
