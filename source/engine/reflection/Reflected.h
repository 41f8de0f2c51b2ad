#pragma once

template <class T>
class TypeBuilder;

// Needed in the body of a class whose private members REFLECT describes, and of every component.
#define REFLECTED(Class) friend class TypeBuilder<Class>
