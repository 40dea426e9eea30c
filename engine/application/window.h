#pragma once

#include "engine/drawing/pages.h"

#include <SDL.h>

#include <chrono>
#include <map>
#include <string>

namespace engine {

// The game's window: it shows the world, reports the devices to Input and paces the logic frames.
class Window final : PageKeeper {
public:
    explicit Window(const std::string& title);  // throws std::runtime_error
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    static Window* open();  // null without one

    bool mayFillScreen = true;

    void run();                     // until the game quits
    void show(float share = 1);     // one picture, that far into the newest logic frame
    void compose(float share = 1);  // the same, but neither painted nor shown
    void pollEvents(bool listen = true);
    void movePointer(Vec2 screen);
    float secondsSincePicture() const { return pictureSeconds; }

private:
    struct Texture {
        SDL_Texture* texture = nullptr;
        int version = -1;
    };
    void findCard();
    void followScreen();
    void resize();
    void followMouseButtons();
    void reportMissedPress(SDL_Event press);
    void report(const SDL_Event& event);
    void followWindow();
    void reportFinger(const SDL_TouchFingerEvent& event);
    SDL_Rect pictureArea(int width, int height) const;
    Vec2 toScreen(float windowX, float windowY) const;
    SDL_Point pointer() const;
    bool pointerOverBars() const;
    SDL_Texture* textureOf(const Image& image);
    void keep(const Image& page, int firstRow, int rows, const uint32_t* pixels) override;
    void drop(const Image& page) override;
    void paintWithCard();
    void paintWithoutCard();

    SDL_Window* window = nullptr;
    SDL_Renderer* card = nullptr;  // null: we paint ourselves, into the window's own pixels
    bool fullScreen = false;
    int width = 0, height = 0;
    float pictureSeconds = 1 / 60.f;
    std::chrono::steady_clock::duration heldUp{};  // by a display that did not want the last picture
    Uint32 missedReleases = 0;                     // of mouse buttons
    SDL_Point corner{};                            // of the window, when the mouse last moved
    SDL_Rect shownArea{};
    Drawing drawing;
    Image canvas;
    std::map<const Image*, Texture> textures;
};

}  // namespace engine
