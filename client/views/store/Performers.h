#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/Panel.h"

namespace platform {
class Random;
}

namespace quill {

class Figure;

/// Figures that have come to the shop. Now and then they all strike together.
class Performers : public Panel {
public:
    void postConstruct();
    /// By the name of their bones, standing on the place.
    std::shared_ptr<Figure> addFigure(const std::string& bones, double x, double y, double scale);

private:
    void rest();
    void strike();

    Inject<platform::Random> random_;
    std::vector<std::shared_ptr<Figure>> figures_;
    platform::Lifetime strike_;  // the last one
};

}  // namespace quill
