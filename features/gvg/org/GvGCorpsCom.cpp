#include "features/gvg/org/GvGCorpsCom.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Late.h"
#include "framework/screen/MenuMan.h"
#include "net/Refusal.h"
#include "scenes/GameSceneBase.h"

void MenuGvGOrgCom::Apply(const DecodeData& reply) {
    if (!reply.gvgCorpsList.empty()) GameUser::m_MaxBP = reply.gvgCorpsList[0].bpMax;
    GameUser::GvGCorps().SetCorps(reply.gvgCorpsList);
    GameUser::m_GvGBattleFlg = MenuGvGOrgTypes::m_gvgCombatLock = reply.gvgCombatFlg == 1;
    MenuGvGOrgTypes::m_gvgOrderNum = reply.goreiNum;
}

Ptr<NetCorpsEditGvgCorps> OwnerGvGCorps::CreateEditRequest() const {
    NetCorpsEditGvgCorps::Keys keys;
    keys.activeNo = GameUser::GvGCorps().m_ActiveDataNo;
    std::vector<int64_t>* slots[] = {&keys.ucharaId1, &keys.ucharaId2, &keys.ucharaId3, &keys.ucharaId4,
                                     &keys.ucharaId5, &keys.ucharaId6, &keys.ucharaId7, &keys.ucharaId8,
                                     &keys.ucharaId9, &keys.ucharaId10};
    for (auto& deck : m_CorpsList) {
        keys.corpsNo.push_back(deck.m_ListId);
        keys.corpsNm.push_back(deck.m_CorpsName);
        for (size_t i = 0; i < std::size(slots); ++i) slots[i]->push_back(deck.m_CharaDbId[i]);
    }
    return Send<NetCorpsEditGvgCorps>(std::move(keys));
}

namespace {
struct EditAccess : Access<NetCorpsEditGvgCorps> {
    Ptr<GameNetPostBase> CreateNetPostBase() override { return GameUser::GvGCorps().CreateEditRequest(); }
};

// Sends the decks; refused, it then learns what the server has.
class EditCom : public ComBase {
public:
    EditCom() { JobAdd(&EditCom::Cont); }
    bool IsReady() override { return m_Done || GameSceneBase::ChkErrorAccess(); }
    std::function<void(const std::string&)> m_Refused;

private:
    void Cont() {
        if (m_Done) return;
        if (!m_Access) m_Access = m_Edit = New<EditAccess>();
        const int32_t status = m_Access->ContMain();
        if (status == 0) return;
        if (status == GameNetStepBase::eAccessStat::COMPLETE) {
            m_Done = true;
            return;
        }
        m_Refused(m_Edit->GetErrorCode() == eRefusal::IN_WAR ? ComMes(common_GuildError20128)
                                                             : m_Edit->GetErrorMessage());
        m_Access = New<Access<NetCorpsGetGvgCorps>>(NetCorpsGetGvgCorps::Keys{},
                                                    [](auto& command) { MenuGvGOrgCom::Apply(command.data); });
    }
    Ptr<EditAccess> m_Edit;
    Ptr<GameNetStepBase> m_Access;
    bool m_Done = false;
};
}  // namespace

void MenuGvGOrgCorpsEditGvGCoprsStack::ComInsert() {
    ComCreate<EditCom>()->m_Refused = Late(this, [this](const std::string& message) { m_ErrorMessage = message; });
}
void MenuGvGOrgCorpsEditGvGCoprsStack::MenuStackInit() {
    if (GameSceneBase::ChkErrorAccess()) return;
    MenuMan::MenuStackPop(this);
    const auto end = std::exchange(m_OnEnd, {});
    const auto error = std::exchange(m_OnError, {});
    if (!m_ErrorMessage && end) end();
    if (m_ErrorMessage && error) error(*m_ErrorMessage);
}
