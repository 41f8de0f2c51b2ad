#pragma once

template <class T>
class TypeBuilder;

// Stands in the body of a class whose private members REFLECT describes; every component has it.
#define REFLECTED(Class) friend class TypeBuilder<Class>
