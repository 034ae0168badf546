#pragma once
#include <any>
#include <stdexcept>

#include "framework/screen/StepBase.h"

// One server call of a screen. The calls of all screens form one queue and run one at a time, in the order in which
// they were made. IsReady has to turn true also when the call failed or the game goes to the error page.
class ComBase : public StepBase {};

class ComMan {
public:
    static ComMan Create() { return {}; }
    static void ComAdd(Ptr<ComBase> step);
    static void ComRemove(Ptr<ComBase> step);
    static void ExecCom();
    static void SetComBaseReleaseAll();

    static void SetResponse(const std::string& key, std::any value);
    // The stored value when it is exactly a T, else a new T.
    template <class T>
    static T GetResponse_Class(const std::string& key) {
        const T* value = std::any_cast<T>(Response(key));
        return value ? *value : T{};
    }
    template <class T>
    static T GetResponse_GenericCollection(const std::string& key) {
        return GetResponse_Class<T>(key);
    }
    template <class T>
    static T GetResponse_Struct(const std::string& key) {
        return GetResponse_Class<T>(key);
    }

private:
    static const std::any* Response(const std::string& key);
};
