/*
 * Draws pictures, filled boxes and clips through an SDL renderer, after mapping them from the
 * world to the frame with the view that setView keeps. A texture is uploaded when it is first
 * drawn and then found again in uploads_, until its source is gone, the renderer changes or the
 * view passes between plain and finer drawings. Edges become whole pixels by one rule, so that
 * neighbours meet. The canvas at the end does the same with a software renderer that draws into a
 * surface of its own.
 */
#include "engine/draw/SdlCanvas.h"

#include <SDL_image.h>

#include <cmath>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/Png.h"

namespace engine {
namespace {

// An edge halfway between two pixels goes the same way for all that meet there, however it was reckoned.
int pixel(float edge) {
    // A little more than a half is added, so 10.4995 and 10.5 both become 11. floor also keeps the
    // rule the same below zero, where a bare cast would round towards it.
    return int(std::floor(edge + 0.501f));
}

SDL_Rect pixels(const Rect& box) {
    const int left = pixel(box.x), top = pixel(box.y);
    // The size comes from the rounded edges, not from rounding the width: from 1.4 to 2.6 is pixel
    // 1 to 3, so 2 wide, and a neighbour that begins at 2.6 begins at 3.
    return {left, top, pixel(box.right()) - left, pixel(box.top()) - top};
}

bool upright(const Transform& map) {
    return std::abs(map.b) < 1e-4f && std::abs(map.c) < 1e-4f;
}
bool turnedByAQuarter(const Transform& map) {
    return std::abs(map.a) < 1e-4f && std::abs(map.d) < 1e-4f;
}

}  // namespace

Surface loadPixels(const std::string& path) {
    Surface pixels = unpackPicture(files().read(path));
    if (!pixels) warn("not a picture: " + path);
    return pixels;
}

Surface SdlTexture::blank(int width, int height) {
    return Surface(SDL_CreateRGBSurfaceWithFormat(0, std::max(width, 1), std::max(height, 1), 32,
                                                  SDL_PIXELFORMAT_ARGB8888));
}

Uploaded SdlTexture::upload(SDL_Renderer& to, bool finer) const {
    if (pixels_) return Uploaded(SDL_CreateTextureFromSurface(&to, pixels_.get()));
    const std::string path = drawing_ + (finer ? kFiner : kPlain);
    if (Uploaded drawing = uploadDrawing(to, files().read(path))) return drawing;
    warn("broken drawing: " + path);
    // One transparent pixel takes the place of a broken drawing, so drawing goes on and nothing is
    // seen there.
    return Uploaded(SDL_CreateTextureFromSurface(&to, blank(1, 1).get()));
}

SdlCanvas::SdlCanvas(Renderer renderer) {
    // A white pixel takes on exactly the colour it is modulated with. fill() uses it for boxes
    // that are turned.
    Surface dot = SdlTexture::blank(1, 1);
    SDL_FillRect(dot.get(), nullptr, 0xFFFFFFFF);
    white_ = std::make_shared<SdlTexture>(std::move(dot));
    setRenderer(std::move(renderer));
}

SdlCanvas::~SdlCanvas() = default;

void SdlCanvas::setRenderer(Renderer renderer) {
    // Textures belong to the renderer that made them and have to go while it still lives.
    uploads_.clear();
    renderer_ = std::move(renderer);
    if (renderer_) SDL_SetRenderDrawBlendMode(renderer_.get(), SDL_BLENDMODE_BLEND);
}

void SdlCanvas::setView(Size, const Transform& worldToFrame) {
    view_ = worldToFrame;
    // Clips left from the last view are in pixels of that view, so none of them may stay.
    clips_.clear();
    applyClip();
    // exchange stores the new value and returns the old one, so the uploads go only when the
    // choice between plain and finer changes.
    if (const bool fine = scale() > 1.1f; std::exchange(fine_, fine) != fine) uploads_.clear();
    std::erase_if(uploads_, [](const auto& entry) { return entry.second.source.expired(); });
}

float SdlCanvas::scale() const {
    // The longer of the two axes after mapping, so a turn alone doesn't change it: a = 0, b = 2
    // counts as 2.
    return std::max(std::hypot(view_.a, view_.b), std::hypot(view_.c, view_.d));
}

const SdlCanvas::Upload& SdlCanvas::upload(const std::shared_ptr<Texture>& texture) {
    // A new entry has an empty source, which counts as expired, so it is filled below like one
    // whose texture has died.
    Upload& known = uploads_[texture.get()];
    if (!known.source.expired()) return known;
    // New, or another one at the address of an old one.
    const auto& source = static_cast<SdlTexture&>(*texture);
    known = {texture, source.upload(*renderer_, fine_)};
    int width = 0;
    SDL_QueryTexture(known.texture.get(), nullptr, nullptr, &width, nullptr);
    // Pixels of the upload for each unit of the texture's size: 200 pixels for a width of 100 give
    // 2. picture() multiplies a frame's area by it to find the part to copy.
    known.fineness = float(width) / source.size().width;
    SDL_SetTextureBlendMode(known.texture.get(), SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(known.texture.get(), SDL_ScaleModeLinear);
    return known;
}

void SdlCanvas::picture(const Frame& frame, Size size, const Transform& place, Colour colour, bool flipX,
                        bool flipY) {
    if (!frame.texture || colour.a == 0 || size.width <= 0 || size.height <= 0) return;
    const Upload& uploaded = upload(frame.texture);
    SDL_Texture* texture = uploaded.texture.get();
    SDL_SetTextureColorMod(texture, colour.r, colour.g, colour.b);
    SDL_SetTextureAlphaMod(texture, colour.a);

    const Transform map = view_ * place;
    const float fineness = uploaded.fineness;
    const SDL_Rect source = pixels({frame.area.x * fineness, frame.area.y * fineness,
                                    frame.area.width * fineness, frame.area.height * fineness});
    // The picture's upper edge and its left edge, as they lie in the frame.
    const Vec2 right{map.a * size.width, map.b * size.width},
        down{-map.c * size.height, -map.d * size.height};
    // Lengths tell nothing of a turn or a mirroring; angle and flip bring those back below.
    const float width = std::hypot(right.x, right.y), height = std::hypot(down.x, down.y);
    // SDL turns a picture about the middle of its target, so the unturned target is laid around
    // the mapped centre.
    const Vec2 centre = map({size.width / 2, size.height / 2});
    SDL_Rect target = pixels({centre.x - width / 2, centre.y - height / 2, width, height});
    // A picture that fits but for a fraction of a pixel stays sharp: texts above all. Pieces of one keep to their edges, or
    // there would be gaps between them.
    const bool isWhole = frame.size() == frame.texture->size();
    // A source 100 wide that is to be 100.4 wide may round to 101 pixels, and stretching it by one
    // would blur it.
    if (isWhole && std::abs(width - float(source.w)) < 1 && std::abs(height - float(source.h)) < 1) {
        target.w = source.w, target.h = source.h;
    }

    float angle = 0;
    if (upright(map)) {
        // The exclusive or lets a mirrored map undo a flip that the caller asked for.
        flipX ^= right.x < 0;
        flipY ^= down.y < 0;
    } else {
        angle = std::atan2(right.y, right.x) * float(180 / M_PI);
        // The angle already brings the upper edge to its place. If the map mirrors, the cross
        // product is negative and the left edge points the wrong way, which a vertical flip puts
        // right.
        flipY ^= right.x * down.y - right.y * down.x < 0;
    }
    const int flip = (flipX ? SDL_FLIP_HORIZONTAL : 0) | (flipY ? SDL_FLIP_VERTICAL : 0);
    if (std::abs(std::abs(angle) - 90) < 0.01f) {
        // Its edges lie on whole pixels as they are seen, so that neighbours leave no gap. It turns about its upper left
        // corner, for its middle may lie between pixels.
        const SDL_Rect box = pixels(map.box({0, 0, size.width, size.height}));
        // The box before its turn, with width and height exchanged. For a box at 10, 20 of 30 x 40
        // and a turn by 90, it starts at 40, 20 with 40 x 30; turned about that corner it covers
        // 10 to 40 across and 20 to 60 down.
        const SDL_Rect before = angle > 0 ? SDL_Rect{box.x + box.w, box.y, box.h, box.w}
                                          : SDL_Rect{box.x, box.y + box.h, box.h, box.w};
        constexpr SDL_Point kCorner{0, 0};
        SDL_RenderCopyEx(renderer_.get(), texture, &source, &before, std::copysign(90., angle), &kCorner,
                         SDL_RendererFlip(flip));
    } else if (angle == 0 && flip == 0) {
        SDL_RenderCopy(renderer_.get(), texture, &source, &target);
    } else {
        SDL_RenderCopyEx(renderer_.get(), texture, &source, &target, angle, nullptr, SDL_RendererFlip(flip));
    }
}

void SdlCanvas::fill(Size size, const Transform& place, Colour colour) {
    const Transform map = view_ * place;
    // SDL_RenderFillRect knows only boxes along the axes. At other angles the box around the shape
    // would be larger than the shape, so the white pixel is drawn as a picture instead.
    if (!upright(map) && !turnedByAQuarter(map))
        return picture({white_, {0, 0, 1, 1}}, size, place, colour, false, false);
    const SDL_Rect target = pixels(map.box({0, 0, size.width, size.height}));
    SDL_SetRenderDrawColor(renderer_.get(), colour.r, colour.g, colour.b, colour.a);
    SDL_RenderFillRect(renderer_.get(), &target);
}

void SdlCanvas::clip(const Rect& world) {
    SDL_Rect area = pixels(view_.box(world));
    // Each clip is cut to the one around it, so the last entry alone is enough for applyClip.
    // Without overlap an empty area is still pushed, so that unclip() has its own entry to take
    // away.
    if (!clips_.empty() && !SDL_IntersectRect(&area, &clips_.back(), &area)) area = {0, 0, 0, 0};
    clips_.push_back(area);
    applyClip();
}

void SdlCanvas::unclip() {
    if (!clips_.empty()) clips_.pop_back();
    applyClip();
}

void SdlCanvas::applyClip() {
    SDL_RenderSetClipRect(renderer_.get(), clips_.empty() ? nullptr : &clips_.back());
}

void SdlCanvas::clear(Colour colour) {
    SDL_SetRenderDrawColor(renderer_.get(), colour.r, colour.g, colour.b, colour.a);
    SDL_RenderClear(renderer_.get());
}

// Without alpha: what lies behind the window is not part of the picture.
Surface SdlCanvas::shot() {
    SDL_Rect frame{};
    SDL_RenderGetViewport(renderer_.get(), &frame);
    // Three bytes for each pixel in this order is what savePng relies on.
    Surface shot(SDL_CreateRGBSurfaceWithFormat(0, frame.w, frame.h, 24, SDL_PIXELFORMAT_RGB24));
    const bool isRead = shot && SDL_RenderReadPixels(renderer_.get(), &frame, shot->format->format,
                                                     shot->pixels, shot->pitch) == 0;
    return isRead ? std::move(shot) : nullptr;
}

bool SdlCanvas::save(const std::string& path) {
    constexpr int kQuality = 90;
    const Surface picture = shot();
    const bool isJpeg = path.ends_with(".jpg") || path.ends_with(".jpeg");
    const bool saved = picture && (isJpeg ? IMG_SaveJPG(picture.get(), path.c_str(), kQuality) == 0
                                          : savePng(*picture, path));
    if (!saved) warn("cannot save the picture " + path + ": " + SDL_GetError());
    return saved;
}

namespace {

class PictureCanvas : public SdlCanvas {
public:
    // The base starts without a renderer, for the surface that the renderer needs is made only in
    // resize().
    explicit PictureCanvas(Size frame) : SdlCanvas(nullptr) { resize(frame); }
    // Members are destroyed before the base class, so pixels_ would otherwise be freed while the
    // base still holds its renderer.
    ~PictureCanvas() override { setRenderer(nullptr); }  // before the pixels it draws into

    void setView(Size frame, const Transform& worldToFrame) override {
        // Comes first, so that the view and the empty clip are set on the new renderer.
        if (int(frame.width) != pixels_->w || int(frame.height) != pixels_->h) resize(frame);
        SdlCanvas::setView(frame, worldToFrame);
    }

private:
    void resize(Size frame) {
        Surface fresh = SdlTexture::blank(int(frame.width), int(frame.height));
        setRenderer(Renderer(SDL_CreateSoftwareRenderer(fresh.get())));
        // The old surface is let go only after setRenderer has dropped the renderer that draws
        // into it.
        pixels_ = std::move(fresh);
    }
    Surface pixels_;
};

}  // namespace

std::unique_ptr<Canvas> makePictureCanvas(Size frame) {
    return std::make_unique<PictureCanvas>(frame);
}

}  // namespace engine
