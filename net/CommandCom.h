#pragma once
#include <algorithm>

#include "net/LegionComBase.h"

// The access of one command in one line:
//     New<Access<NetRaidStartRaid>>(NetRaidStartRaid::Keys{.drawType = 1}, [](auto& command) { Apply(command.data); })
// Refusals that the command's line claims come back as status -1; all others go to the error page.
template <class C>
class Access : public LegionAccessBase {
public:
    explicit Access(typename C::Keys keys = {}, std::function<void(C&)> onDone = {}) : m_Keys(std::move(keys)) {
        if (onDone) m_OnContCompleted = [onDone](GameNetPostBase& command) { onDone(static_cast<C&>(command)); };
    }
    Ptr<GameNetPostBase> CreateNetPostBase() override { return New<C>(m_Keys); }
    void HandleOwnError(int32_t& status) override {
        if (std::ranges::count(C::CLAIMED, GetErrorCode())) status = GameNetStepBase::eAccessStat::ERROR;
    }

    typename C::Keys m_Keys;
};

// The job of one command without a class of its own.
template <class C>
class CommandCom : public LegionComBase<typename C::DecodeData> {
public:
    explicit CommandCom(typename C::Keys keys = {}) : m_Keys(std::move(keys)) {}
    Ptr<LegionAccessBase> CreateAccessBase() override {
        auto access = New<Access<C>>(m_Keys, [this](C& command) { this->m_DecodeData = command.data; });
        access->m_EnableCommonErrorDialogFlag = m_TellsRefusal;
        return access;
    }

    typename C::Keys m_Keys;
    bool m_TellsRefusal = true;  // false: who asks does it in his own words
};
