#pragma once
#include "net/CommandCom.h"
#include "net/commands/EventPlate.h"
#include "net/commands/User.h"

// The requests of the profile's screens, made with ComCreate and filled in the same step. No failure is their own.
template <class C>
class ProfileCom : public CommandCom<C> {
public:
    using Reply = typename C::DecodeData;
    using Task = std::function<void(const Reply&)>;

protected:
    void Set(typename C::Keys keys, Task task) {
        this->m_Keys = std::move(keys);
        this->onSucceeded = std::move(task);
    }
    void Set(typename C::Keys keys, std::function<void()> task) {
        Set(std::move(keys), task ? Task([task](const Reply&) { task(); }) : Task());
    }
};

// The whole comment is always sent, and 0 for a card that stays.
class UserEditUserProfileCom : public ProfileCom<NetUserEditUserProfile> {
public:
    void SetSendData(const std::string& profile, int64_t avatarId, int64_t reserveId, int32_t scoutFlg,
                     std::function<void()> task = {}) {
        Set({profile, avatarId, reserveId, static_cast<int16_t>(scoutFlg)}, std::move(task));
    }
};
class UserEditUserNameCom : public ProfileCom<NetUserEditUserName> {
public:
    void SetSendData(const std::string& name, std::function<void()> task = {}) { Set({name}, std::move(task)); }
};
class UserGetLikeListCom : public ProfileCom<NetUserGetLikeList> {
public:
    void SetSendData(Task task) { Set({}, std::move(task)); }
};
class NetUserGetProfileFavoriteCharaCorpsComAccess : public ProfileCom<NetUserGetProfileFavoriteCharaCorps> {
public:
    void SetSendData(int64_t userId, Task task) { Set({userId}, std::move(task)); }
};
class NetUserEditProfileFavoriteCharaCorpsComAccess : public ProfileCom<NetUserEditProfileFavoriteCharaCorps> {
public:
    void SetSendData(const std::vector<int64_t>& charaIdList, Task task) { Set({charaIdList}, std::move(task)); }
};
class NetEventPlateGetEventPlateComAccess : public ProfileCom<NetEventPlateGetEventPlateList> {
public:
    void SetSendData(int64_t userId, int16_t getType, Task task) { Set({userId, getType}, std::move(task)); }
};
class NetEventPlateEditFavoriteEventPlateComAccess : public ProfileCom<NetEventPlateEditFavoriteEventPlateList> {
public:
    void SetSendData(const std::vector<int32_t>& plateItemId, Task task) { Set({plateItemId}, std::move(task)); }
};
