#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/data/Result.h"

namespace platform {

class Texture;

/// A texture with named parts.
class Atlas {
public:
    using Parts = std::map<std::string, std::shared_ptr<Texture>, std::less<>>;

    Atlas() = default;
    /// For lists of parts that come in another form.
    Atlas(std::shared_ptr<Texture> texture, Parts parts)
        : texture_(std::move(texture)), parts_(std::move(parts)) {}

    /// Reads the list of parts that belongs to the texture.
    static Result<std::shared_ptr<Atlas>> read(std::string_view xml,
                                               std::shared_ptr<Texture> texture);

    const std::shared_ptr<Texture>& texture() const { return texture_; }
    /// None when there is no part of that name.
    std::shared_ptr<Texture> find(std::string_view name) const;
    /// All parts whose names begin with the prefix, in the order of their names.
    std::vector<std::shared_ptr<Texture>> startingWith(std::string_view prefix) const;

private:
    std::shared_ptr<Texture> texture_;
    Parts parts_;
};

}  // namespace platform
