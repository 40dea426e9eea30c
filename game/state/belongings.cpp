#include "game/state/belongings.h"

namespace state {

void Belongings::trace(std::string_view code) const {
    if (txtlog && Scenes::current() == "splash") txtlog->setText(txtlog->label().text() + std::string(code) + "\n");
}

}  // namespace state
