#include "Canvas.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <vector>

static constexpr const char* kVertex = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 part;
uniform vec2 size;
out vec4 tint;
out vec2 at;
void main() {
    tint = color;
    at = part;
    gl_Position = vec4(place.x * size.x - 1.0, 1.0 - place.y * size.y, 0.0, 1.0);
})";
static constexpr const char* kFragment = R"(#version 300 es
precision highp float;
in vec4 tint;
in vec2 at;
uniform sampler2D picture;
out vec4 color;
void main() { color = tint * texture(picture, at, -0.6); })";  // rather sharp than soft

static unsigned CompilePart(unsigned kind, const char* text) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (!ok) {
        char message[2000] = {};
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        throw std::runtime_error(std::string("a shader is wrong: ") + message);
    }
    return shader;
}

unsigned Canvas::Compile(const char* vertex, const char* fragment) {
    const unsigned program = glCreateProgram();
    for (const unsigned shader : {CompilePart(GL_VERTEX_SHADER, vertex), CompilePart(GL_FRAGMENT_SHADER, fragment)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    int ok = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &ok);
    if (!ok) {
        char message[2000] = {};
        glGetProgramInfoLog(program, sizeof message, nullptr, message);
        throw std::runtime_error(std::string("shaders don't fit together: ") + message);
    }
    return program;
}

Canvas::Canvas() : program_(Compile(kVertex, kFragment)) {
    size_ = glGetUniformLocation(program_, "size");
    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &vertices_);
    glGenBuffers(1, &indices_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(SDL_Vertex), at(offsetof(SDL_Vertex, position)));
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(SDL_Vertex), at(offsetof(SDL_Vertex, color)));
    glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(SDL_Vertex), at(offsetof(SDL_Vertex, tex_coord)));
    for (unsigned i = 0; i < 3; ++i)
        glEnableVertexAttribArray(i);
    glBindVertexArray(0);
    const Uint32 pixel = 0xFFFFFFFF;
    white_ = NewPicture(1, 1, false);
    Update(*white_, nullptr, &pixel, 4);
}

Canvas::~Canvas() {
    Delete(white_);
    glDeleteBuffers(1, &vertices_);
    glDeleteBuffers(1, &indices_);
    glDeleteVertexArrays(1, &array_);
    glDeleteProgram(program_);
}

void Canvas::Begin(const CanvasTarget* target, int width, int height) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, width, height);
    if (target)
        target->Begin();
    glClearColor(24 / 255.0f, 28 / 255.0f, 40 / 255.0f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

bool Canvas::HasGraphicsCard() {
    const auto* text = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view name = text ? text : "";
    return !name.empty() && name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos;
}

// ---- Pictures

static unsigned NewTexture(int width, int height, int filter, int copies = 0) {
    unsigned id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexStorage2D(GL_TEXTURE_2D, 1 + copies, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, copies ? GL_LINEAR_MIPMAP_LINEAR : filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return id;
}

CanvasPicture* Canvas::NewPicture(int width, int height, bool isSmooth, int copies) {
    const unsigned id = NewTexture(width, height, isSmooth ? GL_LINEAR : GL_NEAREST, copies);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_BLUE);  // pixels come as 0xAARRGGBB
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_RED);
    return new CanvasPicture{id, width, height, copies};
}

// What can't be seen has no say in the colours.
static std::vector<std::uint32_t> Halved(const std::uint32_t* pixels, std::size_t width, std::size_t height) {
    std::vector<std::uint32_t> half;
    for (std::size_t y = 0; y + 1 < height; y += 2)
        for (std::size_t x = 0; x + 1 < width; x += 2) {
            const std::uint32_t* const first = pixels + y * width + x;
            std::uint32_t cover = 0, red = 0, green = 0, blue = 0;
            for (const std::uint32_t pixel : {first[0], first[1], first[width], first[width + 1]}) {
                const std::uint32_t part = pixel >> 24;
                cover += part;
                red += part * (pixel >> 16 & 255);
                green += part * (pixel >> 8 & 255);
                blue += part * (pixel & 255);
            }
            const std::uint32_t all = std::max(cover, 1u);
            half.push_back(cover / 4 << 24 | red / all << 16 | green / all << 8 | blue / all);
        }
    return half;
}

void Canvas::Update(CanvasPicture& picture, const SDL_Rect* place, const void* pixels, int pitch) {
    const SDL_Rect part = place ? *place : SDL_Rect{0, 0, picture.width, picture.height};
    glBindTexture(GL_TEXTURE_2D, picture.id);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, pitch / 4);
    glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.w, part.h, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    const auto* const first = static_cast<const std::uint32_t*>(pixels);
    picture.isFull = !place && std::all_of(first, first + picture.width * picture.height,
                                           [](std::uint32_t pixel) { return pixel >> 24 == 255; });
    std::vector<std::uint32_t> copy;
    int width = picture.width, height = picture.height;
    for (int i = 1; i <= picture.copies && !place; ++i) {
        copy = Halved(i == 1 ? static_cast<const std::uint32_t*>(pixels) : copy.data(), static_cast<std::size_t>(width),
                      static_cast<std::size_t>(height));
        width /= 2;
        height /= 2;
        glTexSubImage2D(GL_TEXTURE_2D, i, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, copy.data());
    }
}

void Canvas::Delete(CanvasPicture* picture) {
    if (picture)
        glDeleteTextures(1, &picture->id);
    delete picture;
}

void Canvas::Draw(const std::vector<Part>& parts, const std::vector<SDL_Vertex>& vertices,
                  const std::vector<int>& indices, int width, int height) {
    glUseProgram(program_);
    glUniform2f(size_, 2.0f / static_cast<float>(width), 2.0f / static_cast<float>(height));
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    const auto bytes = [](const auto& list) { return static_cast<GLsizeiptr>(list.size() * sizeof list[0]); };
    glBufferData(GL_ARRAY_BUFFER, bytes(vertices), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(indices), indices.data(), GL_STREAM_DRAW);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    std::size_t first = 0;
    for (const Part& part : parts) {
        glScissor(part.clip.x, height - part.clip.y - part.clip.h, std::max(part.clip.w, 0), std::max(part.clip.h, 0));
        const bool isLight = part.picture && part.picture->isLight;
        glBlendFuncSeparate(isLight ? GL_ONE : GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glBindTexture(GL_TEXTURE_2D, (part.picture ? part.picture : white_)->id);
        glDrawElements(GL_TRIANGLES, static_cast<int>(part.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(first * sizeof(int)));
        first += part.indexCount;
    }
    glDisable(GL_SCISSOR_TEST);
    glBindVertexArray(0);
}

// ---- Targets

static void AttachPicture(unsigned frame, unsigned texture) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

CanvasTarget::CanvasTarget(int width, int height, int samples, bool isDeep)
    : picture{NewTexture(width, height, GL_LINEAR), width, height} {
    glGenFramebuffers(1, &flat_);
    AttachPicture(flat_, picture.id);
    if (!isDeep)
        return;
    glGenTextures(1, &distances_);
    glBindTexture(GL_TEXTURE_2D, distances_);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, width, height);
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
    glGenFramebuffers(1, &deep_);
    AttachPicture(deep_, picture.id);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, distances_, 0);
    if (samples <= 0)
        return;
    glGenFramebuffers(1, &smoothed_);
    glBindFramebuffer(GL_FRAMEBUFFER, smoothed_);
    const auto attach = [&](unsigned& buffer, unsigned format, unsigned place) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(color_, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(depth_, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
}

CanvasTarget::~CanvasTarget() {
    for (const unsigned* frame : {&flat_, &deep_, &smoothed_})
        glDeleteFramebuffers(1, frame);
    glDeleteRenderbuffers(1, &color_);
    glDeleteRenderbuffers(1, &depth_);
    glDeleteTextures(1, &distances_);
    glDeleteTextures(1, &picture.id);
}

void CanvasTarget::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, smoothed_ ? smoothed_ : deep_ ? deep_ : flat_);
    glViewport(0, 0, picture.width, picture.height);
}

void CanvasTarget::BeginPicture() const {
    glBindFramebuffer(GL_FRAMEBUFFER, flat_);
    glViewport(0, 0, picture.width, picture.height);
}

void CanvasTarget::Finish() const {
    if (!smoothed_)
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smoothed_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, deep_);
    glBlitFramebuffer(0, 0, picture.width, picture.height, 0, 0, picture.width, picture.height,
                      GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT, GL_NEAREST);
}

void CanvasTarget::Show(int width, int height) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, flat_);
    glBlitFramebuffer(0, 0, picture.width, picture.height, 0, height, width, 0, GL_COLOR_BUFFER_BIT,
                      Fits(width, height) ? GL_NEAREST : GL_LINEAR);
}

void CanvasTarget::SwapPictures(CanvasTarget& other) {
    std::swap(picture.id, other.picture.id);
    for (const CanvasTarget* target : {this, &other})
        for (const unsigned frame : {target->flat_, target->deep_})
            if (frame)
                AttachPicture(frame, target->picture.id);
}
