// The canvas on an SDL renderer, whichever that draws into. What nodes see of it stands in Canvas.h.
#pragma once

#include <SDL_render.h>

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/draw/Canvas.h"

namespace engine {

template <auto destroy>
struct SdlDelete {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};
using Surface = std::unique_ptr<SDL_Surface, SdlDelete<SDL_FreeSurface>>;
using Renderer = std::unique_ptr<SDL_Renderer, SdlDelete<SDL_DestroyRenderer>>;
using Uploaded = std::unique_ptr<SDL_Texture, SdlDelete<SDL_DestroyTexture>>;

// The pixels of a picture file; null when it is none.
Surface loadPixels(const std::string& path);

class SdlTexture : public Texture {
public:
    explicit SdlTexture(Surface pixels)
        : size_{float(pixels->w), float(pixels->h)}, pixels_(std::move(pixels)) {}
    // A drawing in two files (Drawing.h), the second of them twice as fine, for frames that have more pixels than units.
    // Each canvas reads the one that it needs, and keeps what it has made of it.
    SdlTexture(Size size, std::string drawing) : size_(size), drawing_(std::move(drawing)) {}
    static constexpr const char *kPlain = "@1x.pixels", *kFiner = "@2x.pixels";

    Size size() const override { return size_; }
    SDL_Surface* pixels() const { return pixels_.get(); }  // null for a drawing in files
    Uploaded upload(SDL_Renderer& to, bool finer) const;

    // Transparent, with alpha.
    static Surface blank(int width, int height);

private:
    Size size_;
    Surface pixels_;
    std::string drawing_;
};

class SdlCanvas : public Canvas {
public:
    explicit SdlCanvas(Renderer renderer);
    ~SdlCanvas() override;

    void setView(Size frame, const Transform& worldToFrame) override;
    float scale() const override;
    void picture(const Frame& frame, Size size, const Transform& place, Colour colour, bool flipX,
                 bool flipY) override;
    void fill(Size size, const Transform& place, Colour colour) override;
    void clip(const Rect& world) override;
    void unclip() override;
    void clear(Colour colour) override;
    bool save(const std::string& path) override;

    SDL_Renderer* renderer() const { return renderer_.get(); }

protected:
    void setRenderer(Renderer renderer);
    virtual Surface shot();  // what it shows; null when it can't be read

private:
    struct Upload {
        std::weak_ptr<Texture> source;
        Uploaded texture;
        float fineness = 1;  // its pixels for one of the source's
    };
    const Upload& upload(const std::shared_ptr<Texture>& texture);
    void applyClip();

    Renderer renderer_;
    std::unordered_map<const Texture*, Upload> uploads_;  // after the renderer: they go first
    std::shared_ptr<Texture> white_;
    Transform view_;
    bool fine_ = false;
    std::vector<SDL_Rect> clips_;
};

}  // namespace engine
