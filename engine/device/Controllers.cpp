#include "engine/device/Controllers.h"

#include <SDL2/SDL.h>

std::vector<std::string> ConnectedControllers() {
    static const bool started = SDL_InitSubSystem(SDL_INIT_JOYSTICK) == 0;
    std::vector<std::string> names;
    for (int i = 0, count = started ? SDL_NumJoysticks() : 0; i < count; ++i) {
        const char* name = SDL_JoystickNameForIndex(i);
        names.emplace_back(name ? name : "");
    }
    return names;
}
