#pragma once

#include "engine/engine.h"

namespace state {

// The few objects and looks that every scene shares. The start-up hands them over.
struct Belongings {
    Obj mccursortemp;
    Obj txtlog;  // the start-up trace, later the main menu's status line
    Obj txtusedforlog;
    Template buttonsmalloverrider, buttonbigoverrider, buttonbigredoverrider;  // for Object::wear
    Obj mcseasontwoenabled, mcseasonthreeenabled;                              // the title's badges

    void trace(std::string_view code) const;  // a line more in txtlog, during the splash only
};

}  // namespace state
