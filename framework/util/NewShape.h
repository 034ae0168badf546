#pragma once
#include <functional>

// Whatever was placed once is placed again when the picture has taken another size, as long as it lives:
//     NewShape m_NewShape{[this] { SetIconPosition(); }};
class NewShape {
public:
    explicit NewShape(std::function<void()> place);
    NewShape(const NewShape&) = delete;
    NewShape& operator=(const NewShape&) = delete;
    ~NewShape();

    static void Tell();

private:
    int32_t m_Id;
};
