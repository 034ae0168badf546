#pragma once
#include "framework/sys/Singleton.h"
#include "framework/util/MessageBank.h"

// All message banks by name. Asking a bank that is not registered raises std::runtime_error.
class MessageManager : public Object, public Singleton<MessageManager> {
public:
    ~MessageManager() override { Dispose(); }
    // `over` replaces a bank of that name, once the new one was read. None when there is one and `over` is false.
    MessageBank* RegisterBank(const std::string& bankName, ByteView bytes, bool over);
    void ReleaseBank(const std::string& bankName);
    MessageBank* GetBank(const std::string& bankName) const;
    std::string GetMessage(const std::string& bankName, const std::string& labelName) const {
        return GetBank(bankName)->GetMessageByLabel(labelName);
    }
    bool IsExistBank(const std::string& bankName) const { return msgBankDic.contains(bankName); }
    bool IsExistMessage(const std::string& bankName, const std::string& labelName, int32_t column = 0) const {
        return GetBank(bankName)->IsExist(labelName, column);
    }
    int32_t GetMesNum(const std::string& bankName) const { return GetBank(bankName)->count(); }
    void Dispose();

private:
    std::unordered_map<std::string, Ptr<MessageBank>> msgBankDic;
};
