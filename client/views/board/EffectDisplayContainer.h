#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class EffectSpriteRepository;
class GameObject;
class ObjectView;
struct EffectSpriteData;

/// What the effects of a piece draw before and behind its figure.
class EffectDisplayContainer {
public:
    explicit EffectDisplayContainer(const Piece& piece);

    const std::vector<std::string>& effects() const { return effects_; }
    /// Takes away what belongs to none of them any more.
    void setEffects(std::vector<std::string> names);
    void show(const GameObject& figure);
    void follow(const GameObject& figure);
    void hide();

private:
    std::string idOf(const std::string& effect) const;
    void show(const std::string& id, const EffectSpriteData& row, const GameObject& figure);

    Inject<EffectSpriteRepository> rows_;
    Inject<ObjectView> objects_;
    const std::string refId_;
    std::vector<std::string> effects_;
};

}  // namespace quill
