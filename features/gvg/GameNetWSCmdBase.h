#pragma once
#include "data/messages/PlainText.h"
#include "engine/base/Json.h"
#include "features/gvg/GvGOffline.h"

// A command of the guild battle's connection. Who receives its messages derives from it and takes m_ParamRecv.
class GameNetWSCmdBase {
public:
    virtual ~GameNetWSCmdBase() = default;
    virtual std::string CreateSendParam() const = 0;
    virtual void CreateLog() {}
    virtual bool OnParseRecvParam(const std::string& msg) = 0;  // false: it cannot be used, and has been told
    virtual void OnRecv() {}
    // Without a server
    virtual void SendOffline() = 0;
    virtual void RecvOffline(std::shared_ptr<GvG::ParamaterRecvCommon> param) = 0;

    // A message that cannot be read changes nothing: the record still holds the one before it.
    void Recv(const std::string& msg) {
        if (OnParseRecvParam(msg)) OnRecv();
    }
    static bool IsAllDefenderDefeated(const GvG::sAttackResultGuild& guild);

protected:
    static std::string SessionId();
    static void TellUnreadable(const std::string& command, const std::string& why);
};

template <class Command>
class NetWSCmd : public GameNetWSCmdBase {
public:
    using ParamaterSend = typename Command::ParamaterSend;
    using ParamaterRecv = typename Command::ParamaterRecv;
    static constexpr const char* COMMAND = Command::COMMAND;

    // With what it sends beyond its name and the session: NetWSCmd<GvG::RUN_RECOVERY>([](auto& send) { ... })
    explicit NetWSCmd(const std::function<void(ParamaterSend&)>& fill = nullptr) {
        ParamSend.command = COMMAND;
        ParamSend.key = SessionId();
        if (fill) fill(ParamSend);
    }
    std::string CreateSendParam() const override { return WriteJson(ParamSend); }
    bool OnParseRecvParam(const std::string& msg) override {
        auto recv = std::make_shared<ParamaterRecv>();
        try {
            ReadJson(msg, *recv, COMMAND);
            MakePlain(ValueTypeOf<ParamaterRecv>(), recv.get());
            if (!GvG::IsComplete<Command>(*recv)) throw FormatError("lists are too short");
        } catch (const FormatError& error) {
            TellUnreadable(COMMAND, error.what());
            return false;
        }
        m_ParamRecv = std::move(recv);
        return true;
    }
    void SendOffline() override { GvGOffline::Send(ParamSend); }
    void RecvOffline(std::shared_ptr<GvG::ParamaterRecvCommon> param) override {
        m_ParamRecv = std::dynamic_pointer_cast<ParamaterRecv>(param);
        if (m_ParamRecv) OnRecv();
    }

    ParamaterSend ParamSend;
    std::shared_ptr<ParamaterRecv> m_ParamRecv;
};
