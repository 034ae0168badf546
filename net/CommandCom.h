#pragma once
#include "net/LegionComBase.h"

// The access of one command in one line:
//     New<Access<NetRaidStartRaid>>(NetRaidStartRaid::Keys{.drawType = 1}, [](auto& command) { Apply(command.data); })
// Failures with one of the claimed codes come back as status -1; all others go to the error page.
template <class C>
class Access : public LegionAccessBase {
public:
    explicit Access(typename C::Keys keys = {}, std::function<void(C&)> onDone = {}, std::vector<int32_t> claimed = {})
        : m_Keys(std::move(keys)), m_Claimed(std::move(claimed)) {
        if (onDone) m_OnContCompleted = [onDone](GameNetPostBase& command) { onDone(static_cast<C&>(command)); };
    }
    Ptr<GameNetPostBase> CreateNetPostBase() override { return New<C>(m_Keys); }
    void HandleOwnError(int32_t& status) override {
        for (int32_t code : m_Claimed)
            if (code == GetErrorCode()) status = GameNetStepBase::eAccessStat::ERROR;
    }

    typename C::Keys m_Keys;
    std::vector<int32_t> m_Claimed;
};

// The job of one command without a class of its own.
template <class C>
class CommandCom : public LegionComBase<typename C::DecodeData> {
public:
    explicit CommandCom(typename C::Keys keys = {}, std::vector<int32_t> claimed = {})
        : m_Keys(std::move(keys)), m_Claimed(std::move(claimed)) {}
    Ptr<LegionAccessBase> CreateAccessBase() override {
        return New<Access<C>>(
            m_Keys, [this](C& command) { this->m_DecodeData = command.data; }, m_Claimed);
    }

    typename C::Keys m_Keys;
    std::vector<int32_t> m_Claimed;
};
