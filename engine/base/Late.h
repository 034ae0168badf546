#pragma once
#include "engine/base/Object.h"

template <class T, class F>
class LateCall {
public:
    LateCall(T* object, F call) : m_Object(object), m_Call(std::move(call)) {}

    template <class... A>
    auto operator()(A&&... arguments) const {
        using Result = decltype(Run(m_Object.Get(), m_Call, arguments...));
        if constexpr (std::is_void_v<Result>) {
            if (T* object = m_Object.Get()) Run(object, m_Call, arguments...);
        } else {
            T* object = m_Object.Get();
            return object ? Run(object, m_Call, arguments...) : Result{};
        }
    }

private:
    template <class... A>
    static auto Run(T* object, F& call, A&... arguments) {
        if constexpr (!std::is_member_pointer_v<F> && std::is_invocable_v<F&, A&...>)
            return call(arguments...);
        else if constexpr (std::is_member_pointer_v<F> && std::is_invocable_v<F&, T*, A&...>)
            return std::invoke(call, object, arguments...);
        else
            return RunWithoutFirst(object, call, arguments...);
    }
    template <class First, class... Rest>
    static auto RunWithoutFirst(T* object, F& call, First&, Rest&... rest) {
        return Run(object, call, rest...);
    }

    Ref<T> m_Object;
    mutable F m_Call;
};

// A callback for as long as its object lives:
//
//   button->SetCallbackOnClick(Late(this, &Form::Pressed));
//   load->OnDone = Late(this, [this, id] { … });
//
// It takes as many of the last arguments as it wants: Pressed() and Pressed(eUiBtnType) both do for a button.
template <class T, class F>
LateCall<T, F> Late(T* object, F call) {
    return {object, std::move(call)};
}
