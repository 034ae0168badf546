#include "features/deck/SlipOnSupportCharacterCom.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "net/Refusal.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"

void SlipOnSupportCharacterCom::SetParams(int64_t userCharacterId, int64_t supportCharaId, int32_t supportFrameIndex,
                                          std::function<void()> finishAction) {
    m_Keys = {
        .userCharacterId = userCharacterId, .supportCharaId = supportCharaId, .supportFrameIndex = supportFrameIndex};
    _finishAction = std::move(finishAction);
    JobAdd(&SlipOnSupportCharacterCom::JobCom);
}

void SlipOnSupportCharacterCom::JobCom() {
    if (_mode == MODE::INIT) {
        _access = New<Access<NetSlipOnSupportCharacter>>(m_Keys,
                                                         [finish = _finishAction](NetSlipOnSupportCharacter& command) {
                                                             GameUser::SetParamCharaAccess(command.data.userCharaList);
                                                             if (finish) finish();
                                                         });
        _mode = MODE::IDLE;
    } else if (_mode == MODE::IDLE) {
        const int32_t status = _access->ContMain();
        if (status == GameNetStepBase::eAccessStat::WAIT) return;
        if (_mode != MODE::IDLE) return;  // the finish action ended it
        _mode = status == GameNetStepBase::eAccessStat::COMPLETE ? MODE::FINISH : MODE::WAIT;
        if (_mode == MODE::WAIT)
            Ask({.text = _access->GetErrorCode() == eRefusal::IN_WAR ? ComMes(common_GuildError20128) : std::string(),
                 .buttons = eAsk::OK},
                this, [this] { _mode = MODE::FINISH; });
        _access = nullptr;
    }
}

bool SlipOnSupportCharacterCom::IsReady() { return _mode == MODE::FINISH || GameSceneBase::ChkErrorAccess(); }

void SlipOnSupportCharacterCom::Destroy() {
    ComBase::Destroy();
    _access = nullptr;
    _mode = MODE::FINISH;
}
