#pragma once
// Only for the screen: pictures and triangles on the graphics card, or on whatever the machine has in its place.
#include <SDL2/SDL.h>

#include <vector>

struct CanvasPicture {
    unsigned id = 0;
    int width = 0, height = 0;
    int copies = 0;        // each half as large as the one before, for what is seen in many sizes
    bool isFull = false;   // lets nothing through
    bool isLight = false;  // its colours are multiplied by their opacity already, and may glow without any
};

class CanvasTarget;

class Canvas {
public:
    // All that is seen of an interface, in the order that it is drawn.
    struct Part {
        CanvasPicture* picture;  // null: plain colour
        SDL_Rect clip;
        std::size_t indexCount;
    };

    Canvas();
    ~Canvas();
    Canvas(const Canvas&) = delete;

    static CanvasPicture* NewPicture(int width, int height, bool isSmooth, int copies = 0);
    static void Update(CanvasPicture& picture, const SDL_Rect* place, const void* pixels, int pitch);  // 0xAARRGGBB
    static void Delete(CanvasPicture* picture);

    void Draw(const std::vector<Part>& parts, const std::vector<SDL_Vertex>& vertices, const std::vector<int>& indices,
              int width, int height);

    // What is drawn from now on comes into a target, or into the window. It is empty.
    static void Begin(const CanvasTarget* target, int width, int height);
    static bool HasGraphicsCard();                                      // false: the processor draws in its place
    static unsigned Compile(const char* vertex, const char* fragment);  // throws std::runtime_error

private:
    unsigned program_ = 0, array_ = 0, vertices_ = 0, indices_ = 0;
    int size_ = -1;
    CanvasPicture* white_;
};

// A picture that is drawn into. Of the world it is upside down, so that it begins at the top like any other.
class CanvasTarget {
public:
    // Each pixel is looked at `samples` times, so that edges are smooth; 0: once. Only a deep one takes the world.
    CanvasTarget(int width, int height, int samples = 0, bool isDeep = false);
    ~CanvasTarget();
    CanvasTarget(const CanvasTarget&) = delete;

    bool Fits(int width, int height) const { return width == picture.width && height == picture.height; }
    bool IsDeep() const { return distances_; }
    bool IsSmoothed() const { return smoothed_; }
    void Begin() const;                      // what is drawn from now on comes here
    void Finish() const;                     // and is in the picture
    void BeginPicture() const;               // the same for the picture alone, without distances or smooth edges
    void Show(int width, int height) const;  // all of it where something else is drawn now, in this size
    void SwapPictures(CanvasTarget& other);  // of the same size
    unsigned Distances() const { return distances_; }  // a texture, of a deep one

    CanvasPicture picture;

private:
    unsigned flat_ = 0;                              // draws into the picture
    unsigned deep_ = 0, distances_ = 0;              // into both
    unsigned smoothed_ = 0, color_ = 0, depth_ = 0;  // into many samples, which become the two
};
