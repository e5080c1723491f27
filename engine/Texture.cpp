#include "engine/Texture.h"

#include <epoxy/gl.h>

#include <vector>

namespace engine {

Texture::Texture(int width, int height, bool withWhiteSpot) : width(width), height(height) {
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    for (int wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    for (int filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    if (!withWhiteSpot) return;
    Update(0, 0, kWhiteSpot, kWhiteSpot, std::vector<uint8_t>(kWhiteSpot * kWhiteSpot * 4, 255).data());
    white = At(kWhiteSpot, kWhiteSpot) * 0.5f;
}

Texture::~Texture() { glDeleteTextures(1, &id); }

void Texture::Update(int x, int y, int width, int height, const uint8_t* bgra) {
    updates++;
    glBindTexture(GL_TEXTURE_2D, id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_BGRA_EXT, GL_UNSIGNED_BYTE, bgra);
}

}  // namespace engine
