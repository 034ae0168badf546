#pragma once
#include "engine/base/Record.h"
#include "engine/base/TextArg.h"
#include "engine/scene/SceneObject.h"

// Small helpers of the maker's common library.
namespace OKTFW::Common {

// The log of one class C, which derives from Verbose<C>; silent until Enabled is set.
template <class T>
class Verbose {
public:
    static inline bool Enabled = false;
    static void Log(std::string_view message, const SceneObject* context = nullptr) {
        Say(LogLevel::Info, message, context);
    }
    static void LogWarning(std::string_view message, const SceneObject* context = nullptr) {
        Say(LogLevel::Warning, message, context);
    }
    static void LogError(std::string_view message, const SceneObject* context = nullptr) {
        Say(LogLevel::Error, message, context);
    }
    static void LogException(const std::exception& exception, const SceneObject* context = nullptr) {
        Say(LogLevel::Error, exception.what(), context);
    }
    static void LogFormat(std::string_view format, const TextArgs& arguments) { Log(FillText(format, arguments)); }
    static void LogWarningFormat(std::string_view format, const TextArgs& arguments) {
        LogWarning(FillText(format, arguments));
    }
    static void LogErrorFormat(std::string_view format, const TextArgs& arguments) {
        LogError(FillText(format, arguments));
    }
    static void Assert(bool, std::string_view = {}) {}
    static void AssertFormat(bool, std::string_view, const TextArgs&) {}
    template <class U>
    static void LogObject(const U&, std::string_view) {}

private:
    static void Say(LogLevel level, std::string_view message, const SceneObject* context) {
        if (Enabled) ::Log(level, context ? context->Name() + ": " + std::string(message) : std::string(message));
    }
};

// A step machine: each state may have a handler for its beginning, for every frame and for its end.
class Mode {
public:
    class Verbose : public Common::Verbose<Verbose> {};
    using ModeFuncType = std::function<void()>;
    struct State {
        const char* name;
        ModeFuncType init, proc, term;
    };
    // The first state begins with the first proc() or init().
    explicit Mode(std::vector<State> states) : m_States(std::move(states)) {}

    void set(int32_t state) { current_ = state; }  // from the next proc() on
    void init(int32_t state);                      // at once
    void proc();                                   // once a frame
    void term();                                   // ends the state; proc() begins it anew
    int32_t get() const { return current_; }
    const char* getName(int32_t state) const { return Find(state) ? Find(state)->name : nullptr; }
    bool isState(int32_t state) const { return current_ == state; }

    bool enabledChangeStateLog = false;

private:
    const State* Find(int32_t state) const {
        return state >= 0 && state < static_cast<int32_t>(m_States.size()) ? &m_States[state] : nullptr;
    }
    void Run(int32_t state, ModeFuncType State::*handler) const;
    void ChangeState();
    std::vector<State> m_States;
    int32_t previous_ = -1, current_ = 0;
};

// Records as XML: one element for each field, one "item" for each entry of a list.
class XmlUtil {
public:
    // Nothing is raised: what fails is logged.
    template <class T>
    static void Export(const std::string& xmlFilePath, const T& exportObject) {
        Write(xmlFilePath, ValueTypeOf<T>(), &exportObject);
    }
    template <class T>
    static void ExportArray(const std::string& xmlFilePath, const std::vector<T>& exportArray) {
        Export(xmlFilePath, exportArray);
    }
    template <class T>
    static void ExportList(const std::string& xmlFilePath, const std::vector<T>& exportList) {
        Export(xmlFilePath, exportList);
    }
    template <class T>
    static std::optional<T> Import(const std::string& xmlFilePath) {
        T object{};
        return Read(xmlFilePath, ValueTypeOf<T>(), &object) ? std::optional(std::move(object)) : std::nullopt;
    }
    template <class T>
    static auto ImportArray(const std::string& xmlFilePath) {
        return Import<std::vector<T>>(xmlFilePath);
    }
    template <class T>
    static auto ImportList(const std::string& xmlFilePath) {
        return Import<std::vector<T>>(xmlFilePath);
    }
    template <class T>
    static std::optional<T> ImportFromString(const std::string& xmlText) {
        T object{};
        return Parse(xmlText, ValueTypeOf<T>(), &object) ? std::optional(std::move(object)) : std::nullopt;
    }
    template <class T>
    static std::string ToXmlString(const T& exportObject) {
        return ToText(ValueTypeOf<T>(), &exportObject);
    }

private:
    static void Write(const std::string& path, const ValueType& type, const void* value);
    static bool Read(const std::string& path, const ValueType& type, void* value);
    static bool Parse(const std::string& text, const ValueType& type, void* value);
    static std::string ToText(const ValueType& type, const void* value);
};

// A component of which only the first one lives; later ones end their object. Without a parent it stays over scenes.
template <class T>
class Singleton : public Component {
public:
    static T* Instance() { return instance; }
    virtual void OnSingletonAwake() {}
    virtual void OnSingletonDestroy() {}

    void Awake() override {
        if (!instance) instance = As<T>(this);
        if (instance != this) return Owner()->Destroy();
        m_IsInstance = true;
        OnSingletonAwake();
        if (!Owner()->Parent()) Owner()->KeepOverScenes();
    }
    void OnDestroy() override {
        if (m_IsInstance) OnSingletonDestroy();
    }

private:
    static inline Ref<T> instance;
    bool m_IsInstance = false;
};

}  // namespace OKTFW::Common
