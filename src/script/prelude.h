#pragma once

namespace sarvik {

// The scripts' side of Faces: called with the native side, it returns the functions that we use. It is
// written around three habits of the engine: strict code forbids `with` in all that is compiled during its
// calls; array functions take a Proxy for an empty array; and looking up a native method costs ten times its
// call.
inline constexpr const char* scriptPrelude = R"js(
(function(native) {
  const { has, get, set, remove, keys, items, replace, text, primitive, call } = native;
  const mark = Symbol();  // under which a face tells what it stands for
  const absent = {};      // in place of a value that there is none of

  function idOf(value) {
    const known = value[mark];
    return known && known.face === value ? known.id : 0;
  }
  function remember(face, id) {
    if (Object.isExtensible(face)) face[mark] = { id, face };
    return face;
  }

  // --- faces ---

  function Handler(id, methods) {
    this.id = id;
    this.methods = methods;
    this.face = new Proxy(Object.create(methods), this);
  }
  Handler.prototype = {
    has(target, name) { return typeof name != 'symbol' && has(this.id, name); },
    get(target, name) {
      if (name === mark) return this;
      const value = typeof name == 'symbol' ? undefined : get(this.id, name);
      return value === undefined ? target[name] : value;
    },
    set(target, name, value) { return set(this.id, name, value), true; },
    deleteProperty(target, name) { return delete target[name], remove(this.id, name), true; },
    ownKeys() { return keys(this.id); },
    // The engine takes only what the target has as well.
    getOwnPropertyDescriptor(target, name) {
      delete target[name];
      if (!this.has(target, name)) return undefined;
      target[name] = undefined;
      return { value: get(this.id, name), writable: true, enumerable: true, configurable: true };
    },
  };

  const ofObjects = {
    toString() { return text(idOf(this)); },
    valueOf() { return primitive(idOf(this)); },
  };
  const ofLists = Object.create(Array.prototype);
  ofLists.toJSON = function() { return items(idOf(this)); };
  ofLists[Symbol.isConcatSpreadable] = true;
  ofLists.push = function(...values) {
    for (const value of values) set(idOf(this), String(this.length), value);
    return this.length;
  };
  for (const name of ['concat', 'entries', 'every', 'filter', 'find', 'findIndex', 'forEach', 'includes',
                      'indexOf', 'join', 'keys', 'lastIndexOf', 'map', 'reduce', 'reduceRight', 'slice', 'some',
                      'toString', 'values', Symbol.iterator])
    ofLists[name] = function(...values) { return Array.prototype[name].apply(items(idOf(this)), values); };
  for (const name of ['fill', 'pop', 'reverse', 'shift', 'sort', 'splice', 'unshift'])
    ofLists[name] = function(...values) {
      const copy = items(idOf(this));
      const result = Array.prototype[name].apply(copy, values);
      replace(idOf(this), copy);
      return result === copy ? this : result;
    };
  for (const methods of [ofObjects, ofLists])
    for (const name of Reflect.ownKeys(methods)) Object.defineProperty(methods, name, { enumerable: false });

  const isArray = Array.isArray;
  Array.isArray = value => isArray(value) || !!value && (value[mark] || absent).methods === ofLists;
  Object.defineProperty(Array, Symbol.hasInstance, { value: Array.isArray });

  // --- running ---

  const asError = error => error instanceof Error ? error : new Error(error);

  // A program is called with `this` or nothing, the functions, the context if the script sees it, and a value
  // for each name that the text mentions. It returns what the text gives, the error that ended it, and the names
  // and values that may have changed.
  function program(body, names) {
    return function(self, functions, context) {
      const members = context || Object.create(null);
      for (let i = 0; i < names.length; ++i)
        if (arguments[i + 3] !== absent) members[names[i]] = arguments[i + 3];
      const outcome = [undefined, undefined];
      try {
        outcome[0] = body.call(self || members, functions, self || functions, members);
      } catch (error) {
        outcome[1] = asError(error);
      }
      for (let i = 0; i < names.length; ++i) {
        const before = arguments[i + 3], value = members[names[i]];
        if (value !== (before === absent ? undefined : before) || value instanceof Date)
          outcome.push(names[i], value);
      }
      if (context)
        for (const name in context) outcome.push(name, context[name]);
      return outcome;
    };
  }

  // The same text for many objects. It is called with their number, the context, and for each name an array of
  // their members of that name, if any has one. It returns what each run gives; nothing for one that fails.
  // The text as a function of these names, which finds them much faster than `with` does. None for a text
  // that can tell the difference, and for names that cannot be parameters.
  function withParameters(parameters, names, source) {
    if (names.includes('this') || names.includes('arguments')) return undefined;
    try {
      return Function(parameters.join(), source);
    } catch (error) {
      return undefined;
    }
  }

  function programForEach(body, names, source) {
    const nothing = Object.create(null);
    return function(count, context, ...members) {
      Object.setPrototypeOf(context, null);
      const shared = Object.keys(context);
      const used = names.map((name, i) => i).filter(i => members[i]);
      const isWhole = used.every(i => !(names[i] in context) && !members[i].includes(undefined));
      const direct = isWhole && withParameters(used.map(i => names[i]).concat(shared), names, source);
      const values = used.concat(shared.map(name => context[name]));
      const results = [];
      for (let row = 0; direct && row < count; ++row) {
        for (let i = 0; i < used.length; ++i) values[i] = members[used[i]][row];
        try {
          results.push(direct.apply(undefined, values));
        } catch (error) {
          results.push(undefined);
        }
      }
      for (let row = results.length; row < count; ++row) {
        const self = {};
        for (let i = 0; i < used.length; ++i) {
          const value = members[used[i]][row];
          if (value !== undefined) self[names[used[i]]] = value;
        }
        try {
          results.push(body.call(self, nothing, self, context));
        } catch (error) {
          results.push(undefined);
        }
      }
      return results;
    };
  }

  function invoke(work, values) {
    try {
      return work.apply(undefined, values);
    } catch (error) {
      throw asError(error);
    }
  }

  // --- limits: the watchdog cannot interrupt the engine's own loops, so they get no huge work ---

  const globals = Function('return this')();
  const longestArray = 1e6, longestText = 1e7;

  function limit(owner, name, longest, lengthOf) {
    const unlimited = owner[name];
    owner[name] = function() {
      if (lengthOf(this, arguments) > longest) throw new RangeError('Too long for ' + name);
      return unlimited.apply(this, arguments);
    };
  }
  const sizeOf = value => value && typeof value == 'object' && value.length || 0;
  for (const name of ['copyWithin', 'every', 'fill', 'filter', 'find', 'findIndex', 'forEach', 'includes',
                      'indexOf', 'join', 'lastIndexOf', 'map', 'reduce', 'reduceRight', 'reverse', 'shift', 'slice',
                      'some', 'sort', 'splice', 'toLocaleString', 'unshift'])
    limit(Array.prototype, name, longestArray, sizeOf);
  limit(Array.prototype, 'concat', longestArray, (self, values) => {
    let length = sizeOf(self);
    for (let i = 0; i < values.length; ++i) length += sizeOf(values[i]);
    return length;
  });
  limit(Array, 'from', longestArray, (self, values) => sizeOf(values[0]));
  limit(String.prototype, 'repeat', longestText, (self, values) => self.length * values[0]);
  for (const name of ['padStart', 'padEnd']) limit(String.prototype, name, longestText, (self, values) => values[0]);
  limit(Array.prototype, 'join', longestText, (self, values) => sizeOf(self) * String(values[0] || '').length);
  limit(String.prototype, 'replace', longestText, (self, [pattern, replacement]) => {
    if (typeof replacement == 'function' || !pattern || !pattern.global) return 0;
    const text = String(self), piece = String(replacement);
    const each = piece.length + (piece.match(/\$[`']/g) || []).length * text.length;
    return each * text.length <= longestText ? 0 : each * (text.match(pattern) || []).length;
  });
  const split = String.prototype.split;
  String.prototype.split = function(separator, most) {
    if (separator === undefined) return split.call(this);
    const pieces = split.call(this, separator, most >= 0 && most <= longestArray ? most : longestArray + 1);
    if (pieces.length > longestArray) throw new RangeError('Too long for split');
    return pieces;
  };
  const stringify = JSON.stringify;
  // A list of names in place of a replacer has no effect in this engine.
  JSON.stringify = (whole, replacer, space) => stringify(whole, function(key, given) {
    const value = typeof replacer == 'function' ? replacer.call(this, key, given) : given;
    if (isArray(value) && value.length > longestArray) throw new RangeError('Too long for stringify');
    return value;
  }, space);
  for (const name of Object.getOwnPropertyNames(globals))
    if (/.Array$|ArrayBuffer$|^DataView$|^Atomics$/.test(name)) delete globals[name];

  // --- what one run assigns is not for the next to see ---

  // A frozen member would also forbid objects that inherit it to have their own.
  function letHeirsAssign(prototype, names) {
    for (const name of names) {
      const inherited = prototype[name];
      Object.defineProperty(prototype, name, {
        get() { return inherited; },
        set(value) { Reflect.defineProperty(this, name, { value, writable: true, enumerable: true, configurable: true }); },
      });
      freeze(inherited);
    }
  }
  const frozen = new Set([Object.prototype, Error.prototype, ofObjects]);  // these come last
  function freeze(value) {
    if (Object(value) !== value || frozen.has(value)) return;
    frozen.add(value);
    Object.freeze(value);
    freeze(Object.getPrototypeOf(value));
    for (const name of Reflect.ownKeys(value)) freeze(Object.getOwnPropertyDescriptor(value, name).value);
  }
  letHeirsAssign(Object.prototype, ['constructor', 'hasOwnProperty', 'toLocaleString', 'toString', 'valueOf']);
  letHeirsAssign(Error.prototype, ['message', 'name', 'toString']);
  letHeirsAssign(ofObjects, ['toString', 'valueOf']);
  for (const last of [Object.prototype, Error.prototype, ofObjects]) frozen.delete(last);
  for (const shared of [globals, ofObjects, ofLists, [].keys(), ''[Symbol.iterator](), new Map().keys(), new Set().keys()])
    freeze(shared);

  return {
    idOf,
    remember,
    objectFace: id => new Handler(id, ofObjects).face,
    listFace: id => new Handler(id, ofLists).face,
    functionFace: id => remember((...values) => call(id, values), id),
    absent,
    program,
    programForEach,
    invoke,
  };
})
)js";

}  // namespace sarvik
